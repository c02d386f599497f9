// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { as } from './caller'
import { connect } from './realtime'
import { seedAll } from './seed'
import { account, users } from './tables/accounts'
import { notifications } from './tables/notifications'
import { threads } from './tables/threads'

beforeEach(seedAll)

const member = as(account.member)

it('a member starts a conversation, and finds it by its members in any order', async () => {
  const find = async (ids: string) => (await member(`GET v2/thread?filter[players_exact]=${ids}`)).data.data as { id: number }[]
  expect(await find('6,50')).toEqual([])
  // Only player 50 is sent. The caller, 6, is added by the back end, which is why both are
  // expected in the reply.
  const { data } = await member('POST v2/thread', { json: { players: [{ id: 50, type: 'player' }], message: 'Bok!', title: '', filter: {} } })
  expect(data).toMatchObject({ players: [{ id: 6 }, { id: 50 }], lastMessage: { message: 'Bok!', player: { id: 6 } } })
  expect((await find('50,6')).map(({ id }) => id)).toEqual([data.id])
  expect((await member('GET v2/thread')).data.data[0].id).toBe(data.id)
  expect(notifications.rows.at(-1)).toMatchObject({ user_id: 50, message: 'Bok!', link: `/messages/${data.id}` })
  // User 31 isn't in the conversation. The conversation and its messages are separate paths, so
  // each needs its own refusal.
  expect((await as(31)(`GET v2/thread/${data.id}`)).status).toBe(403)
  expect((await as(31)(`GET v2/thread/${data.id}/message`)).status).toBe(403)
})

it('an administrator writes to members by filter, and an empty filter selects none', async () => {
  const admin = as(account.admin)
  const filter = { club: 1, club_member_status: 'member', is_doubles: false, membership: 3, is_admin: false, is_trainer: false, display_name: '' }
  const open = (caller: typeof admin, json: object) => caller('POST v2/thread', { json: { players: [], title: 'Premium', ...json } })
  // An empty filter must not be read as "everyone", so it is refused just like a filter that
  // matches nobody.
  expect((await open(admin, { filter: {} })).status).toBe(422)
  expect((await open(admin, { filter: { ...filter, display_name: 'nobody at all' } })).status).toBe(422)
  // The same filter succeeds for the administrator on the next line, so this 403 depends on the
  // caller alone.
  expect((await open(member, { filter })).status).toBe(403)
  expect((await open(admin, { filter })).data.players).toHaveLength(12)
})

it('an administrator reaches only members of their own clubs', async () => {
  const admin = as(account.admin)
  const send = (filter: object) => admin('POST v2/notification', { json: { title: '', link: '', body: 'Bok!', filter } })
  // Counted before the refused requests, to prove that none of them wrote a notification.
  const count = notifications.rows.length
  expect((await send({ club: 2 })).status).toBe(403)
  expect((await admin('POST v2/thread', { json: { players: [], filter: { club: 2 } } })).status).toBe(403)
  expect((await admin('GET v2/member_export/file?filter[club]=2')).status).toBe(403)
  expect(notifications.rows).toHaveLength(count)
  // This filter names no club, so the back end itself has to limit the recipients to the
  // administrator's clubs.
  expect((await send({ display_name: 'a' })).status).toBe(204)
  const received = notifications.rows.slice(count)
  // Without this check, the next one would also pass if nobody had received anything.
  expect(received.length).toBeGreaterThan(0)
  expect(received.filter(({ user_id }) => !users.need(user_id).club_status[1])).toEqual([])
})

it('proposed court times are stored exactly as sent, and announced to subscribers without the message', async () => {
  const thread = threads.first(({ members }) => members.length === 2 && members.includes(account.member))!
  const events: { event: string; data: string }[] = []
  const { receive, close } = connect(text => events.push(JSON.parse(text)), 'http://localhost')
  // Subscribe before sending: the test expects the event of a message that is sent afterwards.
  receive(JSON.stringify({ event: 'pusher:subscribe', data: { channel: `thread.${thread.id}` } }))
  // The `unknown` key shows that fields which the back end doesn't know survive storage.
  const proposal = [[{ time: 900, court: { id: 1, name: 'Teren 1' }, unknown: { kept: true } }]]
  const send = (json: object) => member(`POST v2/thread/${thread.id}/message`, { json })
  expect((await send({ message: proposal, type: 'terms' })).status).toBe(200)
  expect((await send({ message: '', type: '', multimedia: '' })).status).toBe(422)
  close()
  // The data of an event is itself JSON text, hence the second parse. One empty object means one
  // event without content, and none for the refused message.
  expect(events.filter(({ event }) => event === 'MessageSent').map(({ data }) => JSON.parse(data))).toEqual([{}])
  // The limit shortens the page to the newest message, the proposal, but the total still counts
  // all 41.
  expect((await member(`GET v2/thread/${thread.id}/message?limit=1`)).data).toMatchObject({
    data: [{ message: proposal, multimedia_type: 'terms', player: { id: account.member } }],
    meta: { total: 41 },
  })
})
