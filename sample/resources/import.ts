import { readSheet } from 'read-excel-file/node'
import { calls, create, fail, idOf, Upload, type Body, type Call } from '../engine'
import { setStanding } from '../members'
import { say } from '../texts'
import { enter, forPairsOnly } from '../tournaments'
import { plainUser, users, type UserRow } from '../tables/accounts'
import { tournaments } from '../tables/tournaments'
import { userResource } from './users'

/** What the sheet's first row names, in any order. */
const columns = ['first_name', 'last_name', 'email', 'gender', 'birth_date', 'city', 'phone'] as const
/** With the row in which the sheet shows it. */
type Line = Record<(typeof columns)[number], string> & { row: number }

const isoDay = /^(\d{4})-(\d{1,2})-(\d{1,2})(?!\d)/
const localDay = /^(\d{1,2})\.\s*(\d{1,2})\.\s*(\d{4})\.?$/

/** "YYYY-MM-DD" of a text such as 1990-5-31 or 31.5.1990; undefined if there is no such day. */
function dayIn(text: string) {
  const [year, month, day] = isoDay.exec(text)?.slice(1) ?? localDay.exec(text)?.slice(1).reverse() ?? []
  if (!year) return
  const written = `${year}-${month!.padStart(2, '0')}-${day!.padStart(2, '0')}`
  const date = new Date(`${written}T00:00Z`)
  return !Number.isNaN(date.getTime()) && date.toISOString().startsWith(written) ? written : undefined
}

/** Days as "YYYY-MM-DD". */
function textOf(cell: unknown) {
  if (cell instanceof Date) return cell.toISOString().slice(0, 10)
  const text = String(cell ?? '').trim()
  return dayIn(text) ?? text
}

async function linesOf({ body: { file }, language }: Call): Promise<Line[]> {
  if (!(file instanceof Upload)) return fail(422, 'The file is missing')
  const [head = [], ...rows] = await readSheet(Buffer.from(file.bytes))
    .catch(() => fail(422, say({ hr: 'Ovo nije Excel datoteka.', en: 'This is no Excel sheet.' }, language)))
  const places = columns.map(column => head.findIndex(cell => textOf(cell).toLowerCase() === column))
  const names = columns.join(', ')
  if (places.includes(-1)) fail(422, say({ hr: `Prvi redak mora imenovati stupce ${names}.`, en: `The first row has to name the columns ${names}.` }, language))
  const lines = rows.map((cells, i) => ({ row: i + 2, ...Object.fromEntries(columns.map((column, i) => [column, textOf(cells[places[i]!])])) }) as Line)
  return lines.filter(line => columns.some(column => line[column]))
}

const { password } = plainUser()
const accountOf = (line: Line): Body => ({ ...line, password, passwordConfirm: password, consent: true })

function faultOf(line: Line, lines: Line[], call: Call) {
  const first = lines.find(({ email }) => email.toLowerCase() === line.email.toLowerCase())
  if (first !== line) return say({ hr: 'E-mail adresa navedena je dvaput.', en: 'The e-mail address stands there twice.' }, call.language)
  if (!/^[MF]$/.test(line.gender)) return say({ hr: 'Spol mora biti M ili F.', en: 'The gender has to be M or F.' }, call.language)
  if (line.birth_date && !dayIn(line.birth_date)) {
    return say({
      hr: `Datum rođenja „${line.birth_date}” nije ispravan. Upišite ga kao 1990-05-31 ili 31.5.1990.`,
      en: `The date of birth “${line.birth_date}” is not valid. Enter it as 1990-05-31 or 31.5.1990.`,
    }, call.language)
  }
  return Object.values(userResource.check!({ ...plainUser(), ...line, id: 0 } as UserRow, call.sending(accountOf(line)))).flat()[0]
}

function check(line: Line, lines: Line[], call: Call) {
  const fault = faultOf(line, lines, call)
  if (fault) fail(422, say({ hr: `Redak ${line.row}: ${fault}`, en: `Row ${line.row}: ${fault}` }, call.language))
}

calls({
  /** Accounts for all rows or for none; somebody who has one joins the club with it. */
  'POST v2/import/users': async call => {
    if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
    const lines = await linesOf(call)
    if (!lines.length) fail(422, say({ hr: 'Na prvom listu nema igrača.', en: 'The first sheet names no players.' }, call.language))
    const known = ({ email }: Line) => users.first(user => !user.deleted_at && user.email.toLowerCase() === email.toLowerCase())
    lines.forEach(line => known(line) ?? check(line, lines, call))
    const tournament = tournaments.get(idOf(call.body.tournament))
    if (tournament?.is_doubles) fail(422, forPairsOnly)
    for (const line of lines) {
      const user = known(line)
      if (!user) create(userResource, call.sending(accountOf(line)))
      else if (!user.standing[call.clubId]) setStanding(user, call.clubId, 'member')
    }
    if (tournament) enter(tournament, lines.map(line => known(line)!.id))
  },
})
