/*
 * Mounts the member table with three users, one of them excluded, and reads the selection from the
 * text that its default slot renders.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import MemberTable from './MemberTable.vue'
import type { User } from '@/models/User'

it('an administrator checks all users at once, except the excluded one', async () => {
  setActivePinia(createPinia())
  const people = [3, 4, 5].map(id => ({ id, display_name: `Igrač ${id}`, club_member: {}, wallets: [] }))
  const table = mount(MemberTable, {
    props: { list: { items: people, meta: { total: 3, last_page: 1 } }, without: 4, totalLabel: 'total', tickedLabel: 'ticked' } as never,
    slots: { default: ({ chosen }: { chosen: User[] }) => `chosen ${chosen.map(({ id }) => id).join()}` },
    global: { stubs: { AppList: { template: '<div><slot name="rows" /></div>' }, PersonLink: true, StatusTags: true } },
  })
  // The first checkbox is the one for all users. After the second change even the word `chosen` is
  // gone, so the slot isn't rendered for an empty selection.
  const [all] = table.findAll('input')
  await all!.trigger('change')
  expect(table.text()).toContain('chosen 3,5')
  await all!.trigger('change')
  expect(table.text()).not.toContain('chosen')
})
