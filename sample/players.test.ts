// @vitest-environment node
import { readFileSync } from 'node:fs'
import { inflateRawSync } from 'node:zlib'
import { readSheet } from 'read-excel-file/node'
import writeXlsxFile from 'write-excel-file/node'
import { beforeEach, describe, expect, it } from 'vitest'
import { as } from './caller'
import { moment, onDay } from './clock'
import { seedAll } from './seed'
import { account, users } from './tables/accounts'
import { pair, personId } from './seed/accounts'
import { bookings, plainBooking } from './tables/bookings'

beforeEach(seedAll)

const member = as(account.member)
const admin = as(account.admin)

describe('importing players from a spreadsheet', () => {
  const upload = (bytes: Uint8Array<ArrayBuffer>, by = admin) => by('POST v2/import/users', { form: { file: new File([bytes], 'players.xlsx') } })
  const sheet = async (...rows: unknown[][]) => {
    // The headings take row 1, so the first row passed in is row 2 of the sheet. Error messages
    // count the same way.
    const data = [['email', 'first_name', 'last_name', 'gender', 'birth_date', 'city', 'phone'], ...rows]
    return new Uint8Array(await writeXlsxFile(data as string[][]).toBuffer())
  }

  it('an administrator imports the template with its examples copied to the first sheet', async () => {
    const template = readFileSync('public/BulkPlayerRegistration.xlsx')
    // The template as it comes is refused: its examples are on the second sheet, and the import
    // needs them on the first.
    expect((await upload(new Uint8Array(template))).status).toBe(422)
    // Sheets are numbered from 1. The second sheet repeats the headings, so its first row is
    // dropped.
    const rows = [...await readSheet(template, 1), ...(await readSheet(template, 2)).slice(1)] as string[][]
    const filledIn = new Uint8Array(await writeXlsxFile(rows).toBuffer())
    expect((await upload(filledIn, member)).status).toBe(403)
    expect((await upload(filledIn)).status).toBe(204)
    const { data } = (await admin('GET v2/user?filter[display_name]=primjer')).data
    expect(data).toMatchObject([{ birth_date: '1990-05-31', phone: '0915550101', club_member: { 1: { type: 'member' } }, team: { number_of_players: 1 } }])
  })

  it('the phone column of the template is text, so that leading zeros stay', () => {
    const template = readFileSync('public/BulkPlayerRegistration.xlsx')
    // Unpacks one file of the workbook, which is a zip archive. The first occurrence of the name
    // is in the file's local header, where the two bytes before the name hold the length of the
    // extra field after it. The data follows that field, and raw deflate marks its own end, so the
    // size isn't needed.
    const part = (name: string) => {
      const start = template.indexOf(name)
      const extraLength = template.readUInt16LE(start - 2)
      return inflateRawSync(template.subarray(start + name.length + extraLength)).toString()
    }
    const styles = part('xl/styles.xml')
    // "@" is the spreadsheet format for text. Its id is looked up in the styles, since the file
    // defines it.
    const textFormat = /numFmtId="(\d+)" formatCode="@"/.exec(styles)![1]
    // A cell refers to a style by its position in `cellXfs`. Cutting there leaves out the earlier
    // `cellStyleXfs` list, whose `xf` elements would shift the positions.
    const cellStyles = styles.split('<cellXfs')[1]!.match(/<xf .*?>/g)!
    const textStyle = cellStyles.findIndex(style => style.includes(`numFmtId="${textFormat}"`))
    const players = part('xl/worksheets/sheet1.xml')
    // G is the seventh column, the phone. Row 2 is the first below the headings, and row 500 shows
    // that the format reaches far down, even in empty cells.
    for (const row of [2, 500]) expect(players).toContain(`<c r="G${row}" s="${textStyle}"/>`)
  })

  const withBirthDate = async (written: unknown) => upload(await sheet(['jana@example.com', 'Jana', 'Kolar', 'F', written, 'Zagreb', '0915550101']))

  it.each(['1990-5-31', '31. 5. 1990.'])('the birth date %s is stored', async written => {
    expect((await withBirthDate(written)).status).toBe(204)
    expect(users.rows.at(-1)).toMatchObject({ email: 'jana@example.com', birth_date: '1990-05-31' })
  })

  // In turn: a day that doesn't exist, a month that doesn't exist, slashes as separators, and a
  // number in place of text.
  it.each(['31.2.1990', '1990-13-01', '31/5/1990', 33024])('the birth date %s is refused with the expected format', async written => {
    expect(await withBirthDate(written)).toMatchObject({ status: 422, data: { message: expect.stringContaining('1990-05-31') } })
  })

  it('a player with an account joins the club with it, and one wrong row stops the whole import', async () => {
    const before = users.rows.length
    // The date is read with the day first, giving 2001-02-03, and the phone is a numeric cell that
    // must be stored as the text "911".
    const jana = ['jana@example.com', 'Jana', 'Kolar', 'F', '3.2.2001.', 'Zagreb', 911]
    // Headings are row 1, Jana row 2 and the empty row 3, so the wrong row is 4. Empty rows are
    // passed over but still counted.
    const refused = await upload(await sheet(jana, [], ['nobody', 'No', 'Address', 'M']))
    expect(refused).toMatchObject({ status: 422, data: { message: expect.stringMatching(/^Redak 4: /) } })
    // The same person twice in one sheet is refused, and so are bytes that aren't a spreadsheet.
    // The count below shows that Jana's valid row wasn't stored in any of these attempts.
    expect((await upload(await sheet(jana, jana))).status).toBe(422)
    expect((await upload(new Uint8Array([1, 2, 3]))).status).toBe(422)
    expect(users.rows).toHaveLength(before)

    // An e-mail address is enough for somebody who has an account. Two rows therefore add one
    // user: Jana is new, and the other only joins the club.
    expect((await upload(await sheet(jana, ['OTHER@example.com']))).status).toBe(204)
    expect(users.rows).toHaveLength(before + 1)
    expect(users.rows.at(-1)).toMatchObject({ birth_date: '2001-02-03', phone: '911' })
    expect(users.need(account.other).club_status[1]?.type).toBe('member')
  })
})

it('an administrator makes a member a trainer, who is listed with their offer', async () => {
  const trainers = async (query = '') => (await member(`GET v2/trainer?filter[club]=1${query}`)).data.data
  const before = (await trainers()).length
  expect((await member('POST v2/trainer', { json: { user_id: 30 } })).status).toBe(403)
  const offer = (await admin('POST v2/trainer', { json: { user_id: 30 } })).data
  // Adding the same trainer again returns the existing offer instead of creating a second one.
  expect((await admin('POST v2/trainer', { json: { user_id: 30 } })).data.id).toBe(offer.id)
  expect((await trainers()).find(({ id }: { id: number }) => id === 30))
    .toMatchObject({ is_trainer: offer.id, trainer: { available: 1, price: 0 } })
  expect((await trainers('&filter[available]=true')).length).toBe(before)
  expect((await as(30)(`PUT v2/trainer/${offer.id}`, { json: { price: 20 } })).data.price).toBe(20)
  await admin(`DELETE v2/trainer/${offer.id}`)
  expect((await trainers()).length).toBe(before)
})

it('a player creates and deletes a pair, which stays on its old bookings', async () => {
  const create = (players: number[]) => member('POST v2/team', { json: { number_of_players: 2, display_name: '', players: players.map(id => ({ id })) } })
  // A pair needs two different players, and the caller must be one of them.
  expect((await create([account.member, account.member])).status).toBe(422)
  expect((await create([30, 31])).status).toBe(403)
  const { data } = await create([account.member, personId.withoutPair])
  expect(data).toMatchObject({ number_of_players: 2, players: [{ id: account.member }, { id: personId.withoutPair }] })
  // The order of the players doesn't matter: the same two people reversed are the same pair.
  expect((await create([personId.withoutPair, account.member])).status).toBe(422)
  expect((await as(31)(`DELETE v2/team/${data.id}`)).status).toBe(403)
  expect((await member(`DELETE v2/team/${pair.member}`)).status).toBe(409)
  const booking = bookings.add({
    ...plainBooking(),
    club_id: 1,
    court_id: 1,
    from: moment(onDay(-3, 10)),
    to: moment(onDay(-3, 11)),
    sides: [data.id],
  })
  // Either player may delete the pair, here the one who didn't create it. Its only booking lies in
  // the past and doesn't prevent that.
  expect((await as(personId.withoutPair)(`DELETE v2/team/${data.id}`)).status).toBe(204)
  // The booking still shows the deleted pair with its name, while the list of the member's pairs
  // no longer has it.
  expect((await member(`GET v2/reservation/${booking.id}`)).data.players).toMatchObject([{ id: data.id, display_name: data.display_name }])
  expect((await member(`GET v2/team?filter[number_of_players]=2&filter[players]=${account.member}`)).data.data.map(({ id }: { id: number }) => id).sort())
    .toEqual([pair.member, pair.memberSecond])
})

describe('a trainer of one club', () => {
  const trainer = as(account.trainer)
  // The header chooses the club in which a request is made.
  const elsewhere = { headers: { 'X-Club': '3' } }

  const fee = { price: 20, type: null, playerList: [{ id: account.member }] }

  it.each([
    ['fee', 'club/3/payment', fee],
    ['plan', 'subscription', { name: 'Tjedni' }],
    ['school group', 'training_group', { name: 'Grupa C', image: null, players: [] }],
    ['job', 'work_order', { assignee: { id: account.member }, note: '', status: 'pending' }],
  ])('can’t create a %s in another club', async (_, path, json) => {
    expect((await trainer(`POST v2/${path}`, { json, ...elsewhere })).status).toBe(403)
    // The same body is accepted in the trainer's own club, so the 403 above comes from the club
    // and not from the data. Only the fee's path contains a club number to replace.
    expect((await trainer(`POST v2/${path.replace('3', '1')}`, { json })).status).toBe(200)
  })

  it.each([['fees', 'club/3/payment', fee], ['plans', 'subscription', { name: 'Tjedni' }]])('can’t read or delete another club’s %s', async (_, path, json) => {
    // The administrator creates the record in club 3 first, so that the refusals concern something
    // that exists.
    const { id } = (await admin(`POST v2/${path}`, { json, ...elsewhere })).data
    expect((await trainer(`GET v2/${path}/${id}`, elsewhere)).status).toBe(403)
    expect((await trainer(`DELETE v2/${path}/${id}`, elsewhere)).status).toBe(403)
  })

  it('becomes a trainer in another club only when its administrator adds them there', async () => {
    // `is_trainer` is the id of the offer that applies in the club, or false.
    const isTrainer = async (club: number) => (await trainer('GET v2/me', { headers: { 'X-Club': String(club) } })).data.user.is_trainer
    const own = await isTrainer(1)
    expect([own, await isTrainer(3), await isTrainer(26)]).toEqual([expect.any(Number), false, own])
    // The spread gives club 3 its own status object, so that changing the status in one club can't
    // change it in the other.
    users.need(account.trainer).club_status[3] = { ...users.need(account.trainer).club_status[1]! }
    const offer = (await admin('POST v2/trainer', { json: { user_id: account.trainer }, ...elsewhere })).data
    expect([await isTrainer(1), await isTrainer(3)]).toEqual([own, offer.id])
    // The organiser now administers club 1 only: they can delete the offer there, but not the one
    // in club 3, which stays in force.
    users.need(account.organiser).club_status[1]!.admin = true
    expect((await as(account.organiser)(`DELETE v2/trainer/${offer.id}`)).status).toBe(403)
    expect((await as(account.organiser)(`DELETE v2/trainer/${own}`)).status).toBe(204)
    expect([await isTrainer(1), await isTrainer(3)]).toEqual([false, offer.id])
  })
})

// Case, accents, extra spaces and the order of words don't matter, but every word must match:
// "kos" fits user 12 and "zagar" doesn't, so the last search finds nobody.
it.each([['kos duric', [12]], [' Kos  ĐURO ', [12]], ['kos zagar', []]])('a search for "%s" finds the members %j', async (text, ids) => {
  // The letter đ has no Unicode decomposition, so removing accents alone wouldn't turn it into d.
  Object.assign(users.need(12), { first_name: 'Đuro', last_name: 'Đurić Kos' })
  const { data } = (await member(`GET v2/user?filter[display_name]=${encodeURIComponent(text)}`)).data
  expect(data.map(({ id }: { id: number }) => id)).toEqual(ids)
})
