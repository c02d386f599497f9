import { readSheet } from 'read-excel-file/node'
import { dayOf } from '../clock'
import { calls, create, fail, idOf, refuse, Upload, type Body, type Call } from '../engine'
import { setStanding } from '../members'
import { enter, forPairsOnly } from '../tournaments'
import { plainUser, users, type UserRow } from '../world/accounts'
import { tournaments } from '../world/tournaments'
import { userResource } from './users'

/** What the sheet's first row names, in any order. */
const columns = ['first_name', 'last_name', 'email', 'gender', 'birth_date', 'city', 'phone'] as const
type Line = Record<(typeof columns)[number], string>

/** Days are real dates, or written as 1990-05-31 or 31.5.1990. */
function textOf(cell: unknown) {
  if (cell instanceof Date) return cell.toISOString().slice(0, 10)
  const text = String(cell ?? '').trim()
  const [, day, month, year] = /^(\d{1,2})\.\s*(\d{1,2})\.\s*(\d{4})\.?$/.exec(text) ?? []
  return year ? dayOf(new Date(Number(year), Number(month) - 1, Number(day))) : text
}

async function linesOf(file: unknown): Promise<Line[]> {
  if (!(file instanceof Upload)) return fail(422, 'The file is missing')
  const [head = [], ...rows] = await readSheet(Buffer.from(file.bytes)).catch(() => fail(422, 'This is no Excel sheet'))
  const places = columns.map(column => head.findIndex(cell => textOf(cell).toLowerCase() === column))
  if (places.includes(-1)) fail(422, `The first row has to name the columns ${columns.join(', ')}`)
  const lines = rows.map(row => Object.fromEntries(columns.map((column, i) => [column, textOf(row[places[i]!])])) as Line)
  return lines.filter(line => Object.values(line).some(Boolean))
}

const { password } = plainUser()
const accountOf = (line: Line): Body => ({ ...line, password, passwordConfirm: password, consent: true })

function check(line: Line, i: number, lines: Line[], call: Call) {
  const isRepeated = lines.findIndex(({ email }) => email.toLowerCase() === line.email.toLowerCase()) < i
  if (isRepeated) fail(422, `The e-mail address ${line.email} stands there twice`)
  if (!/^[MF]$/.test(line.gender)) fail(422, `The gender in row ${i + 2} is neither M nor F`)
  refuse(userResource.check!({ ...plainUser(), ...line, id: 0 } as UserRow, call.sending(accountOf(line))))
}

calls({
  /** Accounts for all rows or for none; somebody who has one joins the club with it. */
  'POST v2/import/users': async call => {
    if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
    const lines = await linesOf(call.body.file)
    if (!lines.length) fail(422, 'The sheet is empty')
    const known = ({ email }: Line) => users.first(user => !user.deleted_at && user.email.toLowerCase() === email.toLowerCase())
    lines.forEach((line, i) => known(line) ?? check(line, i, lines, call))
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
