/*
 * Produces two reports on members: a spreadsheet of their details and a ranking by number of
 * bookings. The spreadsheet is built from one table of columns, so headings and cells can't drift
 * apart. The ranking first counts bookings per player, then sorts, cuts and looks up names.
 */
import writeXlsxFile from 'write-excel-file/node'
import { dayOf } from '../clock'
import { fail, routes, type Call } from '../engine'
import { membershipOf, phoneFor } from '../people'
import { displayName, playerIdsOf, users, wallets, type UserRow } from '../tables/accounts'
import { bookings } from '../tables/bookings'
import { selectMembers } from './users'

type Column = [heading: string, cell: (user: UserRow, call: Call) => string | number | null]

/**
 * The order here is the order in the sheet. Status, membership and wallet are those of the current
 * club, and null leaves the cell empty.
 */
const columns: Column[] = [
  ['Ime i prezime', displayName],
  ['E-mail', user => user.email],
  ['Mobitel', (user, call) => phoneFor(call, user)],
  ['Mjesto', user => user.city],
  ['Datum rođenja', user => user.birth_date],
  ['Status', (user, call) => user.club_status[call.clubId]?.type ?? null],
  ['Članstvo', (user, call) => membershipOf(user, call.clubId)?.name ?? null],
  ['Novčanik', (user, call) => wallets.first(wallet => wallet.owner_id === user.id && wallet.club_id === call.clubId)?.amount ?? null],
]

/** The number of bookings of each player, and of cancelled ones. */
function countBookings(call: Call) {
  // The filter is "from,to", and either end may be empty to leave that side open.
  const [from = '', to = ''] = (call.filters.active_between ?? '').split(',')
  const counts = new Map<number, { reservations_count: number; inactive_reservations_count: number }>()
  for (const booking of bookings.where(({ club_id }) => club_id === call.clubId)) {
    const day = dayOf(booking.from)
    // The first day is included and the last is not, so adjoining periods don't count a booking
    // twice. Days are compared as they come from dayOf, so the filter must use the same form.
    if ((from && day < from) || (to && day >= to)) continue
    for (const id of playerIdsOf(booking.sides)) {
      const count = counts.get(id) ?? { reservations_count: 0, inactive_reservations_count: 0 }
      // Cancelled bookings count in both numbers: five bookings with two cancelled give 5 and 2.
      count.reservations_count++
      if (booking.deleted_at) count.inactive_reservations_count++
      counts.set(id, count)
    }
  }
  return counts
}

routes({
  'GET v2/member_export/file': async call => {
    const members = selectMembers({ club: call.clubId, ...call.filters }, call)
    const head = columns.map(([value]) => ({ value, fontWeight: 'bold' as const }))
    // The writer takes undefined for an empty cell, so null is converted.
    const rows = members.map(user => columns.map(([, cell]) => ({ value: cell(user, call) ?? undefined })))
    const bytes = await writeXlsxFile([head, ...rows], { columns: columns.map(() => ({ width: 24 })) }).toBuffer()
    return new Response(new Uint8Array(bytes), {
      headers: { 'Content-Type': 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', 'Content-Disposition': 'attachment; filename="players.xlsx"' },
    })
  },

  'GET v2/member_reservation_stats': call => {
    if (!call.isStaff()) fail(403, 'nematePravoNaOvuRadnju')
    const key = call.sort.includes('-inactive_reservations_count') ? 'inactive_reservations_count' : 'reservations_count'
    // Sorting and cutting come before the lookup, so users are fetched only for the entries that
    // are returned.
    return [...countBookings(call)]
      .sort(([, a], [, b]) => b[key] - a[key])
      .slice(0, call.limit)
      .map(([id, count]) => {
        const user = users.need(id)
        return { display_name: displayName(user), image: user.image, players: [{ id }], ...count }
      })
  },
})
