import type { MembershipType } from '@/models/MembershipType'
import type { ReservationSlot } from '@/models/PlayingCourt'
import { daysAhead, hasStarted, isOwnSingleBooking, isSettled, takesPart } from './booking'
import { isEarlyEnough, mayCancel } from './cancelling'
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
  const lies = daysAhead(day, now)
  const started = lies < 0 || hasStarted(startOf(slot), day, now)
  // A training has its group, and no partners.
  return [...(slot.type === 'school_group' ? [] : ['add' as const]), ...(viewer.isAdmin || !started ? ['cancel' as const] : []), ...(started ? ['block' as const] : []), charge]
}

/** What the viewer may do with a booking, in the order in which it is offered. */
export function bookingActions(slot: ReservationSlot, viewer: Viewer, day: Date, now = clubTime()): SlotAction[] {
  if (slot.id === 0) return []
  if (viewer.isStaff) return staffActions(slot, viewer, day, now)
  if (slot.is_paid || !takesPart(slot, viewer.id)) return []
  return [
    ...(isOwnSingleBooking(slot, viewer.id) ? ['add' as const] : []),
    ...(mayCancel(slot.from, viewer.membership, now) ? ['cancel' as const] : []),
    // A trainer's training has no price.
    ...(slot.type === 'school_group' ? [] : ['pay' as const]),
  ]
}

/** Whether the viewer may take this player off a booking; a school training has a group in place of players. */
export function mayRemove(slot: ReservationSlot, playerId: number, viewer: Viewer) {
  const { length } = slot.players
  if (slot.is_paid || slot.type === 'school_group' || length < 2 || !viewer.seesNames) return false
  return viewer.isStaff || (length > 2 && playerId === viewer.id)
}

/** The same on a court's plain list, which has rules of its own. */
export function listedActions(slot: ReservationSlot, viewer: Viewer, day: Date, now = clubTime()): SlotAction[] {
  if (slot.id === 0) return []
  const isBooker = slot.type !== 'school_group' && viewer.id !== undefined && slot.players[0]?.id === viewer.id
  const start = new Date(day).setHours(0, (startOf(slot) * 60) / 100)
  return [...(isBooker && slot.players.length < 2 ? ['add' as const] : []), ...(viewer.isAdmin || (isBooker && isEarlyEnough(start, now)) ? ['cancel' as const] : [])]
}
