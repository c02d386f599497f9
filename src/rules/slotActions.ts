import type { MembershipType } from '@/models/MembershipType'
import type { ReservationSlot } from '@/models/PlayingCourt'
import { daysAhead, hasStarted, isOwnSingleBooking, isSettled, takesPart } from './booking'
import { isCancelableOnCourtPage, isCancelableOnCourtDay } from './cancelling'
import { clubTime } from '@/app/clubTime'

/** Who looks at a court's day, as far as that decides what a slot tells and offers. */
export interface Viewer {
  id: number | undefined
  isAdmin: boolean
  isStaff: boolean
  isTrainer: boolean
  membership: Partial<MembershipType> | null | undefined
  /** Whether the names on bookings are the viewer's to see. Another club may hide them: there he sees his own. */
  seesNames: boolean | 'own'
}

export type SlotAction = 'add' | 'cancel' | 'block' | 'settled' | 'charge' | 'pay'

const startOf = (slot: ReservationSlot) => slot.start_time ?? slot.time

/** Members book what lies ahead, staff also write down what has been played. */
export function mayBook(slot: ReservationSlot, isOpenToMembers: boolean, viewer: Viewer, day: Date, now = clubTime()) {
  if (slot.id !== 0 || slot.players.length || viewer.id === undefined) return false
  return viewer.isStaff || (isOpenToMembers && daysAhead(day, now) >= 0 && !hasStarted(slot.time, day, now))
}

function staffActions(slot: ReservationSlot, viewer: Viewer, day: Date, now: Date): SlotAction[] {
  if (!slot.players.length) return slot.category ? ['add', 'cancel'] : ['cancel']
  const charge = isSettled(slot) ? 'settled' : 'charge'
  if (slot.is_paid) return [charge]
  const hasBegun = daysAhead(day, now) < 0 || hasStarted(startOf(slot), day, now)
  const actions: SlotAction[] = []
  // A training has a group instead of partners.
  if (slot.type !== 'school_group') actions.push('add')
  if (viewer.isAdmin || !hasBegun) actions.push('cancel')
  if (hasBegun) actions.push('block')
  return [...actions, charge]
}

/** The viewer's actions for a booking, in the order of their buttons. */
export function bookingActions(slot: ReservationSlot, viewer: Viewer, day: Date, now = clubTime()): SlotAction[] {
  if (slot.id === 0) return []
  if (viewer.isStaff) return staffActions(slot, viewer, day, now)
  if (slot.is_paid || !takesPart(slot, viewer.id)) return []
  const actions: SlotAction[] = []
  if (isOwnSingleBooking(slot, viewer.id)) actions.push('add')
  if (isCancelableOnCourtDay(slot.from, viewer.membership, now)) actions.push('cancel')
  // A trainer's training has no price.
  if (slot.type !== 'school_group') actions.push('pay')
  return actions
}

/** Whether the viewer may take this player off a booking; a school training has a group in place of players. */
export function mayRemove(slot: ReservationSlot, playerId: number, viewer: Viewer) {
  const { length } = slot.players
  if (slot.is_paid || slot.type === 'school_group' || length < 2 || !viewer.seesNames) return false
  return viewer.isStaff || (length > 2 && playerId === viewer.id)
}

/** The same on a court's own page, which has other rules. */
export function listedActions(slot: ReservationSlot, viewer: Viewer, day: Date, now = clubTime()): SlotAction[] {
  if (slot.id === 0) return []
  const isBooker = slot.type !== 'school_group' && viewer.id !== undefined && slot.players[0]?.id === viewer.id
  const start = new Date(day).setHours(0, (startOf(slot) * 60) / 100)
  const actions: SlotAction[] = []
  if (isBooker && slot.players.length < 2) actions.push('add')
  if (viewer.isAdmin || (isBooker && isCancelableOnCourtPage(start, now))) actions.push('cancel')
  return actions
}
