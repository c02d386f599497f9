/*
 * Mounts a report table with one person's row and checks that the name is shown and that the link
 * is built from the row's id, here 7.
 */
import { mount, RouterLinkStub } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ReportTable from './ReportTable.vue'

it('links a member in a report to their page', () => {
  const table = mount(ReportTable, {
    props: { heading: 'lan', columns: ['rezervacije'], rows: [{ id: 7, display_name: 'Ana', figures: [{ value: 3 }] }], ofPeople: true },
    global: { mocks: { $localePath: (path: string) => path }, stubs: { RouterLink: RouterLinkStub } },
  })
  expect(table.findComponent(RouterLinkStub).props('to')).toBe('/player/7')
  expect(table.text()).toContain('Ana')
})
