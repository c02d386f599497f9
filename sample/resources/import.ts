/*
 * Reads players from an Excel sheet, creates the accounts that are missing and can enter everyone
 * in a tournament. linesOf turns the sheet into lines, check tests the lines without an account,
 * and only then does the route start to write. This order is what keeps a faulty row from leaving
 * half an import behind, so new tests belong before the writing loop. Accounts go through
 * userResource, so they meet the same checks as others created there.
 */
import { readSheet } from 'read-excel-file/node'
import { create, fail, idOf, routes, Upload, type Body, type Call } from '../engine'
import { setClubStatus } from '../members'
import { translate, type Text } from '../texts'
import { addCompetitors, forPairsOnly } from '../tournaments'
import { plainUser, users, type UserRow } from '../tables/accounts'
import { tournaments } from '../tables/tournaments'
import { userResource } from './users'

/** Column names in the first row of the sheet, in any order. */
const columns = ['first_name', 'last_name', 'email', 'gender', 'birth_date', 'city', 'phone'] as const
/** A player in the sheet, with the number of the row. */
type Line = Record<(typeof columns)[number], string> & { row: number }

/**
 * Has no end anchor, so a time may follow the day, as in "1990-05-31T00:00".
 */
const isoDay = /^(\d{4})-(\d{1,2})-(\d{1,2})(?!\d)/
const localDay = /^(\d{1,2})\.\s*(\d{1,2})\.\s*(\d{4})\.?$/

/** Converts a date such as 1990-5-31 or 31.5.1990 to "YYYY-MM-DD"; undefined if it isn't valid. */
function parseDay(text: string) {
  // slice(1) drops the full match. The local form has the day first, so its parts are reversed
  // into year, month, day.
  const [year, month, day] = isoDay.exec(text)?.slice(1) ?? localDay.exec(text)?.slice(1).reverse() ?? []
  if (!year) return
  const written = `${year}-${month!.padStart(2, '0')}-${day!.padStart(2, '0')}`
  // Catches days such as 31 February, whether Date rejects them or moves them into March: then the
  // text no longer starts with what was written. UTC keeps the time zone from shifting the day.
  const date = new Date(`${written}T00:00Z`)
  return !Number.isNaN(date.getTime()) && date.toISOString().startsWith(written) ? written : undefined
}

/** The text of a cell. Dates are converted to "YYYY-MM-DD". */
function textOf(cell: unknown) {
  if (cell instanceof Date) return cell.toISOString().slice(0, 10)
  const text = String(cell ?? '').trim()
  // An invalid date stays as typed, so that the error message can quote it.
  return parseDay(text) ?? text
}

async function linesOf({ body: { file } }: Call): Promise<Line[]> {
  if (!(file instanceof Upload)) return fail(422, 'The file is missing')
  const [head = [], ...rows] = await readSheet(Buffer.from(file.bytes))
    .catch(() => fail(422, { hr: 'Ovo nije Excel datoteka.', en: 'This is no Excel sheet.' }))
  // Headings are compared without regard to case or outer spaces. An empty sheet has no headings
  // and ends in the error below.
  const indexes = columns.map(column => head.findIndex(cell => textOf(cell).toLowerCase() === column))
  const names = columns.join(', ')
  if (indexes.includes(-1)) fail(422, { hr: `Prvi redak mora imenovati stupce ${names}.`, en: `The first row has to name the columns ${names}.` })
  // The first data row is row 2 of the sheet, hence i + 2. The inner i counts columns.
  const lines = rows.map((cells, i) => ({
    row: i + 2,
    ...Object.fromEntries(columns.map((column, i) => [column, textOf(cells[indexes[i]!])])),
  }) as Line)
  // Empty rows are dropped after the numbering, so the remaining lines keep their row numbers for
  // error messages.
  return lines.filter(line => columns.some(column => line[column]))
}

const { password } = plainUser()
const accountBody = (line: Line): Body => ({ ...line, password, passwordConfirm: password, consent: true })

function errorIn(line: Line, lines: Line[], call: Call): Text | undefined {
  // Compares the lines themselves: the first one with an address passes, and later ones with the
  // same address, in any case, are reported.
  const first = lines.find(({ email }) => email.toLowerCase() === line.email.toLowerCase())
  if (first !== line) return { hr: 'E-mail adresa navedena je dvaput.', en: 'The e-mail address appears twice.' }
  if (!/^[MF]$/.test(line.gender)) return { hr: 'Spol mora biti M ili F.', en: 'The gender has to be M or F.' }
  if (line.birth_date && !parseDay(line.birth_date)) {
    return {
      hr: `Datum rođenja „${line.birth_date}” nije ispravan. Upišite ga kao 1990-05-31 ili 31.5.1990.`,
      en: `The date of birth “${line.birth_date}” is not valid. Enter it as 1990-05-31 or 31.5.1990.`,
    }
  }
  // Runs the check for accounts on a row that isn't stored yet, hence id 0, and reports its first
  // message, or undefined if there is none.
  return Object.values(userResource.check!({ ...plainUser(), ...line, id: 0 } as UserRow, call.withBody(accountBody(line)))).flat()[0]
}

function check(line: Line, lines: Line[], call: Call) {
  const error = errorIn(line, lines, call)
  if (error) fail(422, { hr: `Redak ${line.row}: ${translate(error, 'hr')}`, en: `Row ${line.row}: ${translate(error, 'en')}` })
}

routes({
  /** Creates accounts for all rows, or for none if a row has an error. Users who have an account join the club with it. */
  'POST v2/import/users': async call => {
    if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
    const lines = await linesOf(call)
    if (!lines.length) fail(422, { hr: 'Na prvom listu nema igrača.', en: 'The first sheet names no players.' })
    // Looks the account up anew on each call, so it also finds those created during the import.
    // Deleted accounts don't count.
    const accountFor = ({ email }: Line) => users.first(user => !user.deleted_at && user.email.toLowerCase() === email.toLowerCase())
    // Lines whose player has an account skip the check, as no account will be created from them.
    lines.forEach(line => accountFor(line) ?? check(line, lines, call))
    const tournament = tournaments.get(idOf(call.body.tournament))
    // Each line is a single player, so a tournament for pairs is refused, and this happens before
    // accounts are created.
    if (tournament?.is_doubles) fail(422, forPairsOnly)
    for (const line of lines) {
      const user = accountFor(line)
      if (!user) create(userResource, call.withBody(accountBody(line)))
      else if (!user.club_status[call.clubId]) setClubStatus(user, call.clubId, 'member', call.me.id)
    }
    // By now each line has an account, either found or just created, so the lookup can't come back
    // empty.
    if (tournament) addCompetitors(tournament, lines.map(line => accountFor(line)!.id))
  },
})
