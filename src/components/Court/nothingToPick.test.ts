/*
 * Mounts two components in states that leave nothing to choose: a member whose list of pairs comes
 * back empty, and a court whose only slot is taken. A new store with a signed-in user precedes
 * each test. The first test answers the request with a mock and waits for it before it looks for
 * the link, while the second passes its courts in as props.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import BookingParty from '@/components/Court/booking/BookingParty.vue'
import TermCourtCards from './TermCourtCards.vue'
import { http } from '@/app/http'
import type { CourtDays } from '@/composables/useCourtDays'
import type { CourtDaySteps } from '@/composables/useCourtDaySteps'
import { openDialogs } from '@/composables/useDialog'
import type { SignedInUser } from '@/models/User'
import { newParty } from '@/rules/reservationBody'
import { useAuthStore } from '@/store/auth'

const mocks = { $localePath: (path: string) => path }

beforeEach(() => {
  setActivePinia(createPinia())
  useAuthStore().user = { id: 6, club_member: {}, team: { id: 6 } } as SignedInUser
})

it('a member without a pair gets a link to create one', async () => {
  vi.spyOn(http, 'get').mockResolvedValue({ data: { data: [], meta: { total: 0, last_page: 1 } } })
  const party = mount(BookingParty, { props: { modelValue: newParty('doubles'), offered: ['doubles'], ownPairsFirst: true }, global: { mocks, stubs: { RouterLink: { props: ['to'], template: '<a :href="to"><slot /></a>' } } } })
  await flushPromises()
  expect(party.text()).toContain('nemateTeniskiPar')
  expect(party.find('a').attributes('href')).toBe('/doubles/new')
})

it('a court without free slots can’t be opened', async () => {
  // `taken` is the id of the booking in the court's only slot, and 0 means free. So court 1 can be
  // booked, and court 2, with booking 7, can't.
  const court = (id: number, taken: number) => ({
    id, name: `Teren ${id}`, member_reservation: true, reservation_duration: 60, parsed_reservations: { 1000: { id: taken, time: 1000, players: [] } },
  })
  const cards = mount(TermCourtCards, {
    props: { steps: { day: '2030-06-01', date: new Date(2030, 5, 1), passed: 0 } as CourtDaySteps, days: { courts: [court(1, 0), court(2, 7)] } as unknown as CourtDays, label: 'rezerviraj' },
    global: { mocks },
  })
  const [open, full] = cards.findAll('button')
  expect([open!.element.disabled, full!.element.disabled]).toEqual([false, true])
  // The click goes to the section, because `trigger` does nothing on a disabled button and the
  // test would then prove nothing about the card.
  await cards.findAll('section')[1]!.trigger('click')
  expect(openDialogs).toHaveLength(0)
})
