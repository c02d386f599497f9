import { MembershipType } from '@/models/MembershipType'
import { isSet } from '@/rules/membership'

/** A membership type in the wizard. null: not entered yet. */
export type MembershipDraft = Omit<MembershipType, 'id' | 'basic' | 'price' | 'max_reservation_span' | 'is_reservation_cancelable'> & {
  id?: number
  max_reservation_span: number | null
  /** null: the typed text isn't an amount. */
  price: number | null
  is_reservation_cancelable: boolean | null
}

export const newMembership = () => new MembershipType({
  name: '',
  max_reservation_span: null,
  is_reservation_cancelable: null,
  reservation_cancelable: null,
  max_reservation_per_period: false,
  max_reservation_per_period_days: 0,
  has_discount: false,
  discount_type: null,
  discount_amount: null,
  price: 0,
  description: '',
}) as unknown as MembershipDraft

/** Prepares a stored type for the wizard, which needs real booleans. */
export const draftOf = (type: MembershipType) => Object.assign(type, {
  is_reservation_cancelable: isSet(type.is_reservation_cancelable),
  max_reservation_per_period: isSet(type.max_reservation_per_period),
  has_discount: isSet(type.has_discount),
}) as MembershipDraft

/** For each step of the wizard, in order, a check whether its input is complete. */
const stepChecks: ((type: MembershipDraft) => boolean)[] = [
  ({ name }) => name.trim() !== '',
  ({ max_reservation_span }) => Boolean(max_reservation_span),
  ({ is_reservation_cancelable }) => is_reservation_cancelable !== null,
  () => true,
  ({ price, has_discount, discount_type, discount_amount }) =>
    price !== null && (!has_discount || (discount_amount !== null && (discount_type === 1 || discount_amount <= 100))),
]

export const isStepComplete = (type: MembershipDraft, step: number) => stepChecks[step]?.(type) ?? true

export const isComplete = (type: MembershipDraft) => stepChecks.every(isMet => isMet(type))
