import type { MembershipType } from '@/models/MembershipType'
import type { ReservationSlot } from '@/models/PlayingCourt'
import { daysAhead, hasStarted, isOwnSingleBooking, isSettled, takesPart } from './booking'
import { isCancelableOnCourtPage, isCancelableOnCourtDay } from './cancelling'
import { clubTime } from '@/app/clubTime'

/** The user who looks at a court's day, with the rights that decide which names and actions a slot shows. */
export interface Viewer {
  id: number | undefined
  isAdmin: boolean
  isStaff: boolean
  /** undefined: not known, because the court belongs to another club. */
  isTrainer: boolean | undefined
  membership: Partial<MembershipType> | null | undefined
  /** Whether the viewer sees the players' names. "own": only their own name, because another club hides the others. */
  seesNames: boolean | 'own'
}

export type SlotAction = 'add' | 'cancel' | 'block' | 'settled' | 'charge' | 'pay'

const startOf = (slot: ReservationSlot) => slot.start_time ?? slot.time

/** Whether the viewer can book a slot. Members can't book slots that have started; staff can, to record matches afterwards. */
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
  // A training has a group, not partners.
  if (slot.type !== 'school_group') actions.push('add')
  if (viewer.isAdmin || !hasBegun) actions.push('cancel')
  if (hasBegun) actions.push('block')
  return [...actions, charge]
}

/** The actions for a booking that the viewer can use, in the order of the buttons. */
export function bookingActions(slot: ReservationSlot, viewer: Viewer, day: Date, now = clubTime()): SlotAction[] {
  if (slot.id === 0) return []
  if (viewer.isStaff) return staffActions(slot, viewer, day, now)
  if (slot.is_paid || !takesPart(slot, viewer.id)) return []
  const actions: SlotAction[] = []
  if (isOwnSingleBooking(slot, viewer.id)) actions.push('add')
  const isFormerTrainer = slot.type === 'school_group' && viewer.isTrainer === false
  if (!isFormerTrainer && isCancelableOnCourtDay(slot.from, viewer.membership, now)) actions.push('cancel')
  // A trainer's training has no price.
  if (slot.type !== 'school_group') actions.push('pay')
  return actions
}

/** Whether the viewer can remove this player from a booking. School trainings have a group, not players to remove. */
export function mayRemove(slot: ReservationSlot, playerId: number, viewer: Viewer) {
  const { length } = slot.players
  if (slot.is_paid || slot.type === 'school_group' || length < 2 || !viewer.seesNames) return false
  return viewer.isStaff || (length > 2 && playerId === viewer.id)
}

/** The actions on a court's own page, which has different rules. */
export function listedActions(slot: ReservationSlot, viewer: Viewer, day: Date, now = clubTime()): SlotAction[] {
  if (slot.id === 0) return []
  const isBooker = slot.type !== 'school_group' && viewer.id !== undefined && slot.players[0]?.id === viewer.id
  const start = new Date(day).setHours(0, (startOf(slot) * 60) / 100)
  const actions: SlotAction[] = []
  if (isBooker && slot.players.length < 2) actions.push('add')
  if (viewer.isAdmin || (isBooker && isCancelableOnCourtPage(start, now))) actions.push('cancel')
  return actions
}
