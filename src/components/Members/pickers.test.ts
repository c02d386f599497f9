/*
 * Mounts the dialogs and lists in which users pick players, and checks which requests they send,
 * which rows they offer and what they emit. Each test fills `responses`, mounts a component with
 * `show`, and then clicks or types. Loading goes through the replaced `http.get`, which logs
 * addresses in `requests`, while tests that save replace `http.request` themselves. Time stands
 * still until a test advances it, so pauses in typing are exact.
 */
import { flushPromises, mount, RouterLinkStub } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import FindAssignChild from './FindAssignChild.vue'
import MembersSearch from './MembersSearch.vue'
import ModalAddPlayer from './ModalAddPlayer.vue'
import ModalAddPlayers from './ModalAddPlayers.vue'
import ModalMembers from './ModalMembers.vue'
import ModalMembersCustom from './ModalMembersCustom.vue'
import ModalMembersTerms from './ModalMembersTerms.vue'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import { confirmAction } from '@/composables/confirmAction'
import { Team } from '@/models/Team'
import { User } from '@/models/User'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

vi.mock('@/composables/confirmAction', () => ({ confirmAction: vi.fn() }))

const person = (id: number) => ({ id, display_name: `Player ${id}`, image: null, range: '30-40' })
/**
 * The players get consecutive ids from the team's own: `team(1, 2)` is a pair of players 1 and 2.
 */
const team = (id: number, size = 1) => new Team({
  ...person(id), link: `/player/${id}`, players: Array.from({ length: size }, (_, i) => person(id + i)), rating: 1500, rating_club: 1500, is_doubles: size > 1,
})

/** The requested addresses, the newest last. The response is the first entry of `responses` whose path matches. */
let requests: string[]
let responses: [path: string, body: unknown][]

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  useClubStore().$patch({ id: 1 })
  requests = []
  vi.spyOn(http, 'get').mockImplementation(async url => {
    // Decoded, so that tests can compare readable filters such as `filter[club]=1`.
    requests.push(decodeURIComponent(url))
    return { data: responses.find(([path]) => url.startsWith(path))![1] }
  })
  // Vitest runs a function returned from `beforeEach` after the test, so the real timers come back
  // even if it fails.
  return () => {
    vi.useRealTimers()
    vi.unstubAllGlobals()
  }
})

async function show(component: Component, props: object) {
  const screen = mount(component, {
    props,
    global: { mocks: { $t: (key: string, params = {}) => [key, ...Object.values(params)].join(' '), $localePath: (path: string) => path }, stubs: { RouterLink: RouterLinkStub } },
  })
  await flushPromises()
  return screen
}

describe('the list of competitors', () => {
  beforeEach(() => void (responses = [['v2/team', { data: [team(1), team(2)], meta: { total: 2, last_page: 1 } }]]))

  // The texts come 400 ms apart and each restarts the wait, so only `hor` is requested, as the
  // second request after the initial one. The `&` in the expected address shows that the value
  // ends there. Players 7 and 1 stay checked although the new list contains only 3.
  it('sends one request after a pause in typing, and keeps the checked players', async () => {
    const screen = await show(MembersSearch, { prepopulated: [team(7)] })
    expect(screen.emitted('update')).toBeUndefined()
    await screen.find('input[type=checkbox]').setValue(true)
    responses[0]![1] = { data: [team(3)], meta: { total: 1, last_page: 1 } }
    for (const text of ['h', 'ho', 'hor']) {
      await screen.find('input[type=search]').setValue(text)
      vi.advanceTimersByTime(400)
    }
    vi.advanceTimersByTime(500)
    await flushPromises()
    expect(requests).toHaveLength(2)
    expect(requests[1]).toContain('filter[display_name]=hor&')
    await screen.find('input[type=checkbox]').setValue(true)
    expect(screen.emitted<[Team[]]>('update')!.map(([checked]) => checked.map(({ id }) => id))).toEqual([[7, 1], [7, 1, 3]])
  })

  it('continues only with the required number of players', async () => {
    const screen = await show(MembersSearch, { players: 1 })
    const mayGoOn = () => screen.findAll('button').some(button => button.text() === 'dalje')
    const seen = [mayGoOn()]
    for (const box of screen.findAll('input[type=checkbox]')) {
      await box.setValue(true)
      seen.push(mayGoOn())
    }
    // With none, one and two boxes checked, only one is right: the number must match exactly, and
    // more is not enough.
    expect(seen).toEqual([false, true, false])
  })

  it('searches all clubs in the portal', async () => {
    useClubStore().$patch({ id: settings.portalClubId })
    await show(MembersSearch, {})
    expect(requests[0]).not.toContain('filter[club]')
  })
})

describe('adding a player to a booking', () => {
  const booking = (size: number) => ({ id: 5, players: [team(1, size)] })

  // The booking has one side, of one or two players. Its size must reach the team search as a
  // filter, so that singles and pairs don't mix.
  it.each([1, 2])('searches for teams of %i if the current sides have as many players', async size => {
    responses = [['v2/reservation/5', booking(size)], ['v2/team', { data: [], meta: {} }]]
    await show(ModalMembers, { title: '', reservation: { id: 5 } })
    expect(requests.filter(url => url.startsWith('v2/team'))).toEqual([expect.stringContaining(`filter[number_of_players]=${size}`)])
  })

  it('offers only new players, and adds the selected one after a failed attempt', async () => {
    responses = [['v2/reservation/5', booking(1)], ['v2/team', { data: [team(1), team(9)], meta: { total: 2, last_page: 1 } }]]
    const save = vi.spyOn(http, 'request').mockRejectedValueOnce(new Error('offline')).mockResolvedValue({ data: {} })
    const dialog = await show(ModalMembers, { title: '', reservation: { id: 5 } })
    // Team 1 is already in the booking and gets no row, so the first row is team 9.
    await dialog.find('button.line').trigger('click')
    await flushPromises()
    expect(dialog.emitted()).not.toHaveProperty('close')
    await dialog.find('button.line').trigger('click')
    await flushPromises()
    const { players } = save.mock.lastCall![0].data as { players: Team[] }
    // The request carries the whole list of sides, the old one included, not just the added team.
    expect(players.map(({ id }) => id)).toEqual([1, 9])
    // Native clicks that bubble up to the root are recorded too, hence the filter. The remaining
    // names stand in the order in which they were first emitted.
    expect(Object.keys(dialog.emitted()).filter(name => name !== 'click')).toEqual(['player', 'update', 'close'])
  })
})

const user = (id: number) => new User({ ...person(id), link: `/player/${id}`, rating: 1500 })

it('the dialog emits the checked members together with those selected before', async () => {
  responses = [['v2/user', { data: [user(1), user(2)], meta: { total: 2, last_page: 1 } }]]
  const dialog = await show(ModalAddPlayers, { title: '', selectedPlayers: [user(7)] })
  for (const box of dialog.findAll('input[type=checkbox]').slice(0, 2)) await box.trigger('change')
  expect(requests).toEqual([expect.stringContaining('filter[age]=&filter[power]=&filter[display_name]=&filter[club]=1')])
  expect(dialog.emitted<[User[]]>('update')!.map(([all]) => all.map(({ id }) => id))).toEqual([[7, 1], [7, 1, 2]])
})

it('a user finds a partner among the frequent ones, or by name in the whole club', async () => {
  useAuthStore().$patch({ user: { id: 1, club_member: {} } } as never)
  // The narrower path has to come first: `v2/user` is a prefix of it too and would otherwise
  // answer both requests. The frequent users come as a bare array, without `data` and `meta`.
  responses = [['v2/user?page=1&frequent=true', [user(1), user(2)]], ['v2/user', { data: [user(3)], meta: { total: 1, last_page: 1 } }]]
  const dialog = await show(ModalAddPlayer, { title: '' })
  // The frequent list contains the signed-in user 1 as well, who can't be his own partner.
  expect(dialog.findAll('button.line').map(row => row.text())).toEqual(['Player 2'])
  await dialog.find('input').setValue('pl')
  vi.advanceTimersByTime(500)
  await flushPromises()
  await dialog.find('button.line').trigger('click')
  expect(dialog.emitted<[User]>('update')![0]![0].id).toBe(3)
})

it.each([
  [false, [], ['Player 2']],
  [true, [], ['Player 1', 'Player 2']],
  [true, [2], ['Player 1']],
])('includes the signed-in user: %s; leaves out the teams %s', async (showMe, except, names) => {
  responses = [['v2/team', { data: [team(1), team(2)], meta: { total: 2, last_page: 1 } }]]
  // The user's id 50 differs from his team's id 1, so the row of team 1 can only be recognised by
  // the team.
  useAuthStore().$patch({ user: { id: 50, club_member: {}, team: team(1) } } as never)
  const dialog = await show(ModalMembersTerms, { title: '', showMe, except })
  expect(dialog.findAll('button.line').map(row => row.text())).toEqual(names)
})

it('shows the whole list if no name matches', async () => {
  const dialog = await show(ModalMembersCustom, { title: '', players: [team(1), team(12), team(3)] })
  const found = async (text: string) => {
    await dialog.find('input').setValue(text)
    return dialog.findAll('button.line').length
  }
  // Case doesn't matter, and a part of the name is enough: `PLAYER 1` finds players 1 and 12. With
  // no match all three rows stay.
  expect([await found('PLAYER 1'), await found('nobody')]).toEqual([2, 3])
})

it('shows the age range of players with the same name', async () => {
  const named = (id: number, display_name: string, range: string, size = 1) => Object.assign(team(id, size), { display_name, range })
  const players = [
    named(1, 'Ivan Horvat', '60-70'), named(2, 'Ana Kos', '30-40'), named(3, 'Ivan Horvat', '30-40'),
    named(4, 'Horvat / Kos', '30-40', 2), named(6, 'Horvat / Kos', '60-70', 2),
  ]
  const dialog = await show(ModalMembersCustom, { title: '', players })
  const rows = () => dialog.findAll('button.line').map(row => row.text())
  // Only single players with a shared name get the range. The two pairs share a name as well, but
  // are marked as pairs instead.
  expect(rows()).toEqual(['Ivan Horvatgodina range 60-70', 'Ana Kos', 'Ivan Horvatgodina range 30-40', 'Horvat / Kospar', 'Horvat / Kospar'])
  await dialog.find('input').setValue('ana')
  expect(rows()).toEqual(['Ana Kos'])
})

it('keeps a child if removing it failed', async () => {
  // The mocked question returns nothing by default. Only a confirmed one leads to the request,
  // whose failure is tested here.
  vi.mocked(confirmAction).mockResolvedValue(true)
  vi.spyOn(http, 'request').mockRejectedValue(new Error('offline'))
  const block = await show(FindAssignChild, { player: { id: 1, children: [person(2)] } })
  await block.find('.line button').trigger('click')
  await flushPromises()
  expect(block.text()).toContain('Player 2')
  expect(block.emitted('update')).toBeUndefined()
})
