import { t } from '@/app/i18n'
import { SubscriptionPlan, type PaymentWarning } from '@/models/SubscriptionPlan'
import type { Pupil } from '@/models/TrainingGroup'

const warning = (when: number): PaymentWarning => ({ when, text: '', app: false, push: false, mail: false })

/** An empty plan for the form. `start_date` is the time at which the form was opened. */
export const newPlan = (start_date: string) => new SubscriptionPlan({
  name: '',
  description: '',
  interval: 'month',
  price: null,
  bank_account: null,
  status: 'active',
  sending_bills: 'first',
  automatic_bill_sending: false,
  start_date,
  warnings: [warning(10), warning(20)],
})

const openings = [
  'Poštovani, ovim putem Vas želimo upozoriti da niste podmirili svoje dugovanje prema računu koji Vam je poslan prije',
  'Poštovani, ovim putem Vas želimo upozoriti da ste i nakon našeg prethodnog upozorenja i dalje u kašnjenju s podmirenjem vašeg dugovanja prema računu koji Vam je poslan prije',
] as const
const closing = ' dana. Molimo Vas da što prije izvršite plaćanje kako bismo izbjegli daljnje komplikacije. Za dodatne informacije obratiti te se voditelju kluba.'

/** The default text of the first or second warning, in the language of the signed-in user. `when`: days after the bill. */
export const warningText = (index: 0 | 1, when: number) => `${t(openings[index]).trimEnd()} ${when}${t(closing)}`

/** The part of a confirmation that lists the pupils who will lose their current plans. */
export const endingPlansText = (pupils: readonly Pupil[]) => t('pretplataPrestajeZaUenike', {
  count: pupils.length,
  names: pupils.map(({ display_name, active_subscription }) => `${display_name} (${active_subscription!.name})`).join(', '),
})

export const planStates = [{ value: 'active', label: 'Aktivna' }, { value: 'pause', label: 'Pauzirana' }] as const
export const yesOrNo = [{ value: true, label: 'da' }, { value: false, label: 'ne' }] as const
export const intervals = [
  { value: 'month', label: 'Mjesečno' }, { value: '3months', label: 'Tromjesečno' }, { value: '6months', label: 'Polugodišnje' }, { value: '12months', label: 'Godišnje' },
] as const
