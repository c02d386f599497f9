// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import { as, visitor } from './caller'
import { day, moment } from './clock'
import { connect } from './realtime'
import { walletOf } from './wallets'
import { seedAll } from './seed'
import { account, users } from './tables/accounts'
import { memberIds, personId } from './seed/accounts'
import { bookings } from './tables/bookings'
import { membership } from './seed/clubs'
import { group } from './seed/school'

// The tests change the same tables, through requests and directly, so each one needs newly seeded
// data.
beforeEach(seedAll)

/**
 * `as` returns a function that sends requests as the given user; `visitor` sends them without a
 * user.
 */
const member = as(account.member)
const admin = as(account.admin)
/**
 * Asks as the administrator, whoever is being tested. The result is undefined if the user has no
 * entry in the club.
 */
const statusOf = async (userId: number, clubId = 1) => (await admin(`GET v2/user/${userId}`)).data.club_member[clubId]?.type
/**
 * Valid as it stands. Tests replace single fields, so that a rejection can be traced to the
 * replaced one.
 */
const newAccount = {
  first_name: 'Jana', last_name: 'Kolar', email: 'jana@example.com', gender: 'F', birth_date: '1999-04-05', city: 'Zagreb', phone: '1',
  password: 'password1', passwordConfirm: 'password1', consent: true, member: 1, image: null,
}

describe('accounts', () => {
  it('a user signs in with the correct password only, and visitors see only the name and picture of a user', async () => {
    // The capitals check that signing in ignores the case of the address.
    const signIn = (password: string) => visitor('POST oauth/token', { json: { username: 'MEMBER@example.com', password } })
    expect((await signIn('wrong')).status).toBe(400)
    const { access_token } = (await signIn('password123')).data
    const { data } = await visitor('GET v2/me', { headers: { Authorization: `Bearer ${access_token}` } })
    expect(data.user).toMatchObject({
      id: account.member,
      wallets: [{ club_id: 1, amount: 45 }],
      children: [],
      trainer: null,
      team: { id: account.member },
    })
    // Changes the first digit of the token. A token without a leading 6 would stay as it is and
    // still be accepted, so the test would fail.
    expect((await visitor('GET v2/me', { headers: { Authorization: `Bearer ${access_token.replace(/^6/, '3')}` } })).status).toBe(401)
    // Compares the complete list of keys, so any further field shown to visitors fails here.
    expect(Object.keys((await visitor('GET v2/user/6')).data).sort()).toEqual(['display_name', 'id', 'image'])
    expect((await visitor('GET v2/user')).status).toBe(401)
  })

  // Addresses in Croatian have no language prefix, so its row has an empty one.
  it.each([['hr', ''], ['fr', '/fr']])('a mailed link for a new password opens in the language of the request: %s', async (language, prefix) => {
    await visitor('POST v2/login/reset', { json: { email: 'member@example.com' }, headers: { 'X-Language': language } })
    // The dot at the end requires at least one character after the last slash, where the link has
    // its token.
    expect((await visitor('GET sample/mails')).data[0].link).toMatch(new RegExp(`^http://localhost${prefix}/login/reset/.`))
  })

  it('a new user becomes an applicant, or a member if an administrator creates the account', async () => {
    expect((await visitor('POST v2/user', { json: newAccount })).status).toBe(200)
    // Signing in proves that the account exists with the chosen password, even while its owner is
    // just an applicant.
    const own = await visitor('POST oauth/token', { json: { username: newAccount.email, password: newAccount.password } })
    expect(own.status).toBe(200)
    const byAdmin = (await admin('POST v2/user', { json: { ...newAccount, email: 'second@example.com' } })).data
    expect(byAdmin.club_member[1].type).toBe('member')
    // The visitor's account was created immediately before this one and ids are consecutive, so
    // its id is one lower.
    expect(await statusOf(byAdmin.id - 1)).toBe('applicant')
  })

  it.each([
    [{ email: 'member@example.com' }, 'email'],
    [{ email: 'nobody' }, 'email'],
    [{ password: 'short', passwordConfirm: 'short' }, 'password'],
    [{ passwordConfirm: 'different' }, 'password'],
    [{ last_name: '' }, 'last_name'],
    [{ consent: false }, 'consent'],
  ])('an account with %o is not created', async (wrong, field) => {
    // `wrong` overrides the valid fields. The exact comparison of the keys below means that one
    // mistake must give one error, and a different confirmation is reported under `password`, not
    // `passwordConfirm`.
    const { status, data } = await visitor('POST v2/user', { json: { ...newAccount, ...wrong } })
    expect(status).toBe(422)
    expect(Object.keys(data.errors)).toEqual([field])
    expect(data.message).toBe(data.errors[field][0])
  })

  it('a user changes their profile, but not their rights', async () => {
    const { user } = (await member('GET v2/me')).data
    // Sends the whole profile back, as a form would, with rights, wallets and children added. The
    // request succeeds, but of these changes only the city is stored.
    const { data, status } = await member(`PUT v2/user/${user.id}`, {
      json: { ...user, city: 'Pula', admin: [1], is_admin: true, club_member: {}, wallets: [{ id: 1, amount: 9999 }], children: [{ id: 16 }] },
    })
    expect(status).toBe(200)
    expect(data).toMatchObject({ city: 'Pula', admin: [], is_admin: false, image: user.image, club_member: user.club_member, wallets: user.wallets, children: [] })
    // Unlike the extra fields above, which are ignored, a request to change administrator rights
    // is refused.
    expect((await member(`PUT v2/user/${user.id}`, { json: { id: user.id, update_admin: true } })).status).toBe(403)
    expect((await member('PUT v2/user/12', { json: { city: 'Pula' } })).status).toBe(403)
    expect((await admin('PUT v2/user/12', { json: { id: 12, update_admin: true } })).data.is_admin).toBe(true)
  })

  it('an administrator can’t change the e-mail or password of an account with more rights than their own', async () => {
    const change = (id: number, json: object) => admin(`PUT v2/user/${id}`, { json: { id, ...json } })
    const password = { new_password: 'password456', new_password_confirmation: 'password456' }
    // First the permitted cases: a member and a cashier of the administrator's own club. Without
    // them, a rule that refuses everyone would pass too.
    expect((await change(account.member, { email: 'new@example.com', ...password })).status).toBe(200)
    expect((await change(account.cashier, password)).status).toBe(200)

    // Prepares two accounts directly in the tables: a cashier of club 2, and an operator who gets
    // an entry in club 1. Both then belong to the administrator's club, but have rights beyond it.
    // The entry is copied, so that the two users don't share one object.
    const cashierElsewhere = users.need(personId.inManyClubs)
    cashierElsewhere.club_status[2]!.cashier = true
    users.need(account.operator).club_status[1] = { ...cashierElsewhere.club_status[1]! }
    for (const { id, email } of [cashierElsewhere, users.need(account.operator)]) {
      expect(await change(id, password)).toMatchObject({ status: 403, data: { errors: { new_password: [expect.any(String)] } } })
      expect(await change(id, { email: 'new2@example.com' })).toMatchObject({ status: 403, data: { errors: { email: [expect.any(String)] } } })
      // A form sends the unchanged address along. Only a different address is refused, so other
      // fields can still be edited.
      expect(await change(id, { email, city: 'Pula' })).toMatchObject({ status: 200, data: { city: 'Pula', email } })
    }
  })

  it('a deleted account loses its upcoming bookings, and staff still see its wallet', async () => {
    const upcoming = () =>
      bookings.where(({ from, deleted_at, sides }) => from > moment() && !deleted_at && sides.includes(account.member)).length
    // Without upcoming bookings at the start, the zero after the deletion would prove nothing.
    expect(upcoming()).toBeGreaterThan(0)
    // A booking with a second player, to show that the deletion removes one person and not the
    // whole booking.
    const { data: partners } = await as(account.cashier)('POST v2/reservation', {
      json: { court_id: 1, date: day(6), times: [{ time: 900 }], players: [{ id: account.organiser }, { id: account.member }] },
    })
    expect((await member(`DELETE v2/user/${account.member}`)).status).toBe(204)
    expect(upcoming()).toBe(0)
    // The booking remains for the organiser, who now has the single price, equal to the total.
    expect(bookings.need(partners.id)).toMatchObject({
      deleted_at: null,
      sides: [account.organiser],
      prices: [bookings.need(partners.id).total],
    })
    const read = (by: number) => as(by)(`GET v2/user/${account.member}?include=wallets`)
    expect((await read(account.cashier)).data.wallets).toMatchObject([{ amount: walletOf(account.member, 1)!.amount }])
    // Staff can still open the deleted account, while for user 30 it no longer exists.
    expect((await read(30)).status).toBe(404)
  })

  it('members see the phone numbers of other members, administrators also e-mails, and cashiers wallets', async () => {
    // Asks for the wallets whoever the reader is. Readers without the right get an empty list, not
    // an error.
    const userFor = async (userId: number, by: number) => (await as(by)(`GET v2/user/${userId}?include=wallets`)).data
    expect(await userFor(memberIds[12]!, account.member)).toMatchObject({ email: null, phone: expect.any(String), wallets: [] })
    // A person can hide their phone number from members, but the administrator in the next check
    // still sees it.
    expect(await userFor(personId.hiddenPhone, account.member)).toMatchObject({ phone: null })
    expect(await userFor(personId.hiddenPhone, account.admin)).toMatchObject({ phone: expect.any(String), email: expect.any(String) })
    // This reader doesn't see a member's number, but does see a trainer's in the next check.
    expect(await userFor(memberIds[12]!, account.other)).toMatchObject({ phone: null })
    expect(await userFor(account.trainer, account.other)).toMatchObject({ phone: expect.any(String) })
    expect((await userFor(memberIds[12]!, account.cashier)).wallets).toMatchObject([{ amount: 1300 }])
  })

  it('an administrator filters members by status, role and membership', async () => {
    // `meta.total` counts all matches, not just those on the returned page. The cast makes `by` a
    // number, so other ids can be passed.
    const count = async (query: string, by = account.admin as number) => (await as(by)(`GET v2/user?filter[club]=1&${query}`)).data.meta.total
    expect(await count('filter[club_member_status]=applicant')).toBe(2)
    // The 2 applicants are hidden from a member by a total of 0, while blocked users are counted
    // for them as well.
    expect(await count('filter[club_member_status]=applicant', account.member)).toBe(0)
    expect(await count('filter[club_member_status]=blocked', account.member)).toBe(2)
    expect(await count(`filter[membership]=${membership.year}`)).toBe(30)
    const all = await count('filter[club_member_status]=&filter[is_admin]=false&filter[is_trainer]=false')
    // An empty status finds 4 more people than no status: as many as the 2 applicants and 2
    // blocked users counted above.
    expect(all - await count('filter[is_admin]=false&filter[is_trainer]=false')).toBe(4)
    expect(await count('filter[is_trainer]=true')).toBe(4)
  })
})

describe('clubs', () => {
  it('the current club is that of the page’s host, or the id that a phone sends', async () => {
    const club = async (headers: Record<string, string>) => (await visitor('GET v2/club/this', { headers })).data
    // The array must have exactly three memberships, the first of them basic; the empty objects
    // match any content.
    expect(await club({})).toMatchObject({ id: 1, domain: 'localhost', memberships: [{ basic: 1 }, {}, {}] })
    expect(await club({ Referer: 'http://uvala.localhost:4173/courts' })).toMatchObject({ id: 2, domain: 'uvala.localhost' })
    // The id in `X-Club` takes precedence over the host in `Origin`, which belongs to club 2. An
    // id of 0 gives an empty object.
    expect(await club({ 'X-Club': '3', Origin: 'http://uvala.localhost' })).toMatchObject({ id: 3 })
    expect(await club({ 'X-Club': '0' })).toEqual({})
  })

  it.each([
    [account.newcomer, 'member', account.newcomer, 204, 'applicant'],
    [account.applicant, 'delete', account.applicant, 204, undefined],
    [account.blocked, 'member', account.blocked, 204, 'blocked'],
    [account.blocked, 'delete', account.blocked, 204, 'blocked'],
    [account.newcomer, 'blocked', account.newcomer, 403, undefined],
    [account.cashier, 'member', account.applicant, 204, 'member'],
    [account.cashier, 'applicant', account.member, 403, 'member'],
    [account.member, 'blocked', 12, 403, 'member'],
    [account.admin, 'delete', 12, 204, undefined],
  ])('user %i sends "%s" for user %i: response %i, afterwards %s', async (by, role, userId, status, after) => {
    // The role is the key and the users are its list. A newcomer who asks for `member` becomes an
    // applicant until staff accept them. A blocked user gets 204, but stays blocked, so the status
    // code alone isn't enough and the stored status is checked too.
    expect((await as(by)('PUT v2/club/member', { json: { [role]: [{ id: userId }] } })).status).toBe(status)
    expect(await statusOf(userId)).toBe(after)
  })

  it('the last administrator can leave the club only after another one is appointed', async () => {
    const leave = () => admin('PUT v2/club/member', { json: { delete: [{ id: account.admin }] } })
    // `update_admin` switches the right: it takes it from an administrator, and gives it to the
    // organiser below.
    const resign = (id: number) => admin(`PUT v2/user/${id}`, { json: { id, update_admin: true } })
    // Tries the three ways to lose the last administrator: leaving the club, giving up the right
    // and deleting the account. The requests run one after another, and each must be refused for
    // the next to be meaningful.
    expect([(await leave()).status, (await resign(account.admin)).status, (await admin(`DELETE v2/user/${account.admin}`)).status]).toEqual([409, 409, 409])
    expect((await resign(account.organiser)).status).toBe(200)
    expect((await leave()).status).toBe(204)
  })

  it('blocked staff have no rights until they are unblocked', async () => {
    await admin('PUT v2/club/member', { json: { blocked: [{ id: account.cashier }, { id: account.trainer }] } })
    // One request for each kind of right: a cashier's wallets, a trainer's subscriptions and a
    // trainer's groups.
    const allowed = async () => [
      (await as(account.cashier)(`GET v2/wallet/${walletOf(account.member, 1)!.id}`)).status,
      (await as(account.trainer)('POST v2/subscription', { json: { name: 'Tjedni' } })).status,
      (await as(account.trainer)(`PUT v2/training_group/${group.b}`, { json: { name: 'Grupa C' } })).status,
    ]
    expect(await allowed()).toEqual([403, 403, 403])
    await as(account.cashier)('PUT v2/club/member', { json: { member: [{ id: account.cashier }] } })
    // The cashier tried to unblock themselves. The request's own status isn't checked, just that
    // it changed nothing.
    expect(await statusOf(account.cashier)).toBe('blocked')
    await admin('PUT v2/club/member', { json: { member: [{ id: account.cashier }, { id: account.trainer }] } })
    // The roles were kept while the users were blocked: making them members again is enough to
    // restore their rights.
    expect(await allowed()).toEqual([200, 200, 200])
  })

  it('a club always has one basic membership, which members get when theirs is deleted', async () => {
    const basics = async () => (await admin('GET v2/club/1/membership')).data.data.filter((type: { basic: number }) => type.basic).map((type: { id: number }) => type.id)
    // Marking the yearly membership as basic must take the mark from the previous one, so the list
    // still has one id.
    await admin(`PUT v2/club/1/membership/${membership.year}`, { json: { basic: 1 } })
    expect(await basics()).toEqual([membership.year])
    // Deletes the membership that is now basic. The mark has to move to another one, and the
    // member who had the yearly membership gets that one.
    await admin(`DELETE v2/club/1/membership/${membership.year}`)
    expect(await basics()).toEqual([membership.basic])
    expect((await member('GET v2/me')).data.user.membership.id).toBe(membership.basic)
    expect((await member('POST v2/club/1/membership', { json: { name: 'Mine' } })).status).toBe(403)
  })

  it('an administrator changes one header picture, and a cashier stops outdoor play', async () => {
    const link = (await admin('POST v2/media', { json: { media: 'data:image/png;base64,AAAA' } })).data.link
    const { data } = await admin('PUT v2/club/1', { json: { id: 1, hero_images: { home: link } } })
    // Only `home` was sent, so `cup` must keep its picture: the pictures are merged, not replaced
    // as a whole.
    expect(data.hero_images).toMatchObject({ home: link, cup: '/cup.jpg' })
    const weather = (value: string, by: number) => as(by)('PUT v2/club/1', { json: { id: 1, weather: value, weather_message: 'Rain' } })
    expect((await weather('open', account.member)).status).toBe(403)
    // Read after the refused request, so the difference below comes from the cashier's change
    // alone.
    const unread = (await member('GET v2/notification/number')).data
    expect((await weather('open', account.cashier)).data.weather).toBe(1)
    expect((await member('GET v2/notification/number')).data).toBe(unread + 1)
    expect((await weather('off', account.cashier)).data.weather).toBe(0)
    // A cashier may change the weather, but one field beyond that, here the phone number, makes
    // the whole request fail.
    expect((await as(account.cashier)('PUT v2/club/1', { json: { weather: 'rain', phone: '1' } })).status).toBe(403)
  })
})

describe('notifications', () => {
  it('a user counts, filters and reads their notifications', async () => {
    const total = async (query = '') => (await member(`GET v2/notification${query}`)).data.meta.total
    expect((await member('GET v2/notification/number')).data).toBe(5)
    expect(await total()).toBe(25)
    expect(await total('?filter[type]=App%5CNotifications%5CNewReservation')).toBe(10)
    // A minus before the name excludes the type, so the two filters split the total: 10 + 15 = 25.
    expect(await total('?filter[-type]=App%5CNotifications%5CNewReservation')).toBe(15)
    const [first] = (await member('GET v2/notification?filter[read]=unread')).data.data
    // The notification belongs to the member, so another user can't mark it as read.
    expect((await as(12)(`PUT v2/notification/${first.id}`, { json: {} })).status).toBe(403)
    await member(`PUT v2/notification/${first.id}`, { json: { id: first.id } })
    expect((await member('GET v2/notification/number')).data).toBe(4)
    // Despite being a GET request, this marks all notifications as read: the count goes from 4 to
    // 0.
    await member('GET v2/notification/all')
    expect((await member('GET v2/notification/number')).data).toBe(0)
  })

  it('an administrator notifies selected members, and an empty filter selects none', async () => {
    const send = (filter: object, by = admin) => by('POST v2/notification', { json: { title: 'Hi', body: 'Text', link: '', filter } })
    // A filter without conditions is an error, so a forgotten filter can't send a message to
    // everyone.
    expect((await send({})).status).toBe(422)
    expect((await send({ club: 1 }, member)).status).toBe(403)
    expect((await send({ club: 1, club_member_status: 'member', membership: membership.year })).status).toBe(204)
    // The member had 5 unread notifications, and 6 shows that just the permitted request arrived.
    // User 12 doesn't match the filter and still has none.
    expect((await member('GET v2/notification/number')).data).toBe(6)
    expect((await as(12)('GET v2/notification/number')).data).toBe(0)
  })

  it('a user receives live notifications only on their own channel', async () => {
    const received: { event: string; data: string }[] = []
    // `connect` passes the server's messages to the callback, and `receive` takes those of the
    // client. The greeting arrives during the call, so the next line can read it at once.
    const { receive, close } = connect(text => received.push(JSON.parse(text)), 'http://localhost')
    // `data` is itself a JSON string within the message, so it has to be parsed a second time.
    const { socket_id } = JSON.parse(received[0]!.data)
    const channel_name = `private-App.User.${account.member}`
    const subscribe = (auth: string) => receive(JSON.stringify({ event: 'pusher:subscribe', data: { channel: channel_name, auth } }))

    expect((await as(12)('POST broadcasting/auth', { json: { socket_id, channel_name } })).status).toBe(403)
    // With a false signature the subscription is refused, so the first message must not arrive.
    subscribe('sample-key:0000')
    await visitor('POST sample/notify', { json: { user: account.member, message: 'Unheard' } })
    // The signature is requested for this socket and channel, by the user to whom the channel
    // belongs.
    subscribe((await member('POST broadcasting/auth', { json: { socket_id, channel_name } })).data.auth)
    await visitor('POST sample/notify', { json: { user: account.member, message: 'Heard' } })
    close()

    // The complete list in its order: a delivered "Unheard" would add a second
    // `NotificationCreated` before the successful subscription.
    expect(received.map(({ event }) => event)).toEqual([
      'pusher:connection_established', 'pusher:subscription_error', 'pusher_internal:subscription_succeeded', 'NotificationCreated',
    ])
    expect(JSON.parse(received.at(-1)!.data).data.message).toBe('Heard')
  })
})
