import { t } from '@/app/i18n'
import { currency } from '@/app/money'
import type { MembershipType } from '@/models/MembershipType'

/** Reads a flag of the back end, which may be true, 1 or "1". */
export const isSet = (flag: unknown) => Number(flag) === 1

export const isFree = ({ price }: Pick<MembershipType, 'price'>) => !Number(price)

const amountOff = ({ discount_type, discount_amount }: MembershipType) => (discount_type === 1 ? currency(discount_amount) : `${discount_amount}%`)

/** The booking rules and prices of a membership type, as label and value. Leaves out those that don't apply. */
export function membershipFacts(type: MembershipType): { label: string; value: string }[] {
  const yesOrNo = (flag: unknown) => t(isSet(flag) ? 'da' : 'ne')
  return [
    { label: 'rezervacijaTerena', value: t('danaUnaprijed', { max_reservation_span: type.max_reservation_span }) },
    { label: 'otkazivanjeRezervacije', value: t(isSet(type.is_reservation_cancelable) ? 'mogue' : 'nijeMogue') },
    ...(isSet(type.is_reservation_cancelable)
      ? [{ label: 'rokOtkazivanjaRezervacije', value: t('satiRanije', { reservation_cancelable: type.reservation_cancelable ?? 0 }) }]
      : []),
    { label: 'popustNaCijeneRezervacije', value: yesOrNo(type.has_discount) },
    { label: 'Limit na broj rezervacija', value: yesOrNo(type.max_reservation_per_period) },
    ...(isSet(type.max_reservation_per_period)
      ? [{ label: 'Maksimalan broj ativnih rezervacija u satima', value: String(type.max_reservation_per_period_days) }]
      : []),
    ...(isSet(type.has_discount) ? [{ label: 'iznosPopusta', value: amountOff(type) }] : []),
    { label: 'godinjaCijena', value: currency(type.price) },
  ]
}
