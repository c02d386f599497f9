/*
 * Mounts the staff's list of bookings with a faked GET and follows the player filter through the
 * requested addresses: empty at first, the member's id after a choice, and empty again after the
 * reset button.
 */
import { flushPromises, mount, RouterLinkStub } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import CourtAdminReservationsUser from './CourtAdminReservationsUser.vue'
import { http } from '@/app/http'
import { openDialog } from '@/composables/useDialog'

vi.mock('@/composables/useDialog', async original => ({ ...await original<object>(), openDialog: vi.fn() }))

it('staff see the bookings of the whole club, and can filter them by member', async () => {
  setActivePinia(createPinia())
  const get = vi.spyOn(http, 'get').mockResolvedValue({ data: { data: [], meta: { total: 0, last_page: 1 } } })
  // Reads the latest request, so each check has to flush promises first to let the new request go
  // out.
  const requestedPlayer = () => new URLSearchParams(get.mock.lastCall![0].split('?')[1]).get('filter[player]')
  const screen = mount(CourtAdminReservationsUser, {
    global: { mocks: { $localePath: (path: string) => path }, stubs: { RouterLink: RouterLinkStub } },
  })
  await flushPromises()
  expect(requestedPlayer()).toBe('')

  await screen.find('[aria-haspopup=dialog]').trigger('click')
  // The mocked dialog shows nothing, so the test takes the callback from its second argument and
  // calls it as a choice would.
  const { onPlayer } = vi.mocked(openDialog).mock.lastCall![1] as { onPlayer: (member: object) => void }
  onPlayer({ id: 12, display_name: 'Ana', image: null })
  await flushPromises()
  expect(screen.text()).toContain('Ana')
  expect(requestedPlayer()).toBe('12')

  await screen.find('[aria-label=Poništi]').trigger('click')
  await flushPromises()
  expect(requestedPlayer()).toBe('')
  vi.unstubAllGlobals()
})
