/*
 * Turns the facts of a membership type into an object from label to value, so that each test can
 * look up a single rule by its label.
 */
import { expect, it } from 'vitest'
import { membershipFacts } from './membership'
import { MembershipType } from '@/models/MembershipType'

const type = { max_reservation_span: 7, is_reservation_cancelable: false, max_reservation_per_period: false, has_discount: false, price: 0 }
const facts = (fields: object) =>
  Object.fromEntries(membershipFacts(new MembershipType({ ...type, ...fields })).map(({ label, value }) => [label, value]))

// Five facts are always present; the deadline, the number of bookings and the discount join them
// only if their flag is set. The string "0" is truthy in JavaScript, so flags are compared as
// numbers.
it('lists only the rules that apply, for all forms of flags', () => {
  expect(Object.keys(facts({ max_reservation_per_period: '0' }))).toHaveLength(5)
  expect(facts({ max_reservation_per_period: '1', max_reservation_per_period_days: 4 })).toMatchObject({ 'Maksimalan broj ativnih rezervacija u satima': '4' })
  expect(facts({ is_reservation_cancelable: 1, reservation_cancelable: null })).toMatchObject({ rokOtkazivanjaRezervacije: '0 h ranije' })
  expect(facts({ has_discount: true, discount_type: 1, discount_amount: 2 })).toMatchObject({ iznosPopusta: '2,00\u00a0€' })
  expect(facts({ has_discount: true, discount_type: 3, discount_amount: 10 })).toMatchObject({ iznosPopusta: '10%' })
})
