import { shallowRef } from 'vue'
import { isRefusal, reasonOf } from '@/app/http'
import { toast } from '@/composables/toast'
import { useRecord } from '@/composables/useRecord'
import { useSave } from '@/composables/useSave'
import { retryUntilResponse } from '@/composables/retryUntilResponse'
import { CourtReservation } from '@/models/CourtReservation'
import { ReservationPayment, type PaymentBody } from '@/models/ReservationPayment'
import type { Person } from '@/models/User'
import { isRecorded, isReversed, isSameBill, payersOf, paymentOf } from '@/rules/payment'
import { useAuthStore } from '@/store/auth'

/** One change of money: how it is sent, and how the booking shows that it happened. */
interface Step {
  userId: number
  send: () => Promise<unknown>
  isDone: (booking: CourtReservation) => boolean
}

const texts = {
  payment: { success: 'Uspješno ste izvšili plaćanja', failure: 'Došlo je do greške, pokušajte ponovno' },
  reversal: { success: 'Uspješno ste stornirali uplatu', failure: 'Došlo je do greške. Pokušajte ponovno.' },
}

interface Attempt {
  kind: keyof typeof texts
  steps: Step[]
  refused: Step[]
  /** What the back end said to the first of them. */
  refusal?: unknown
  /** No answer came: they may have happened all the same. */
  unanswered: Step[]
}

/**
 * A booking with its payments, and the one way to pay it or give back. Payments go out side by side; `done`
 * runs once none of them failed. Whatever failed, the booking is read again, so that it shows what was paid.
 * `changed` runs after every attempt, also when its user has left before the answer came.
 */
export function useBill(term: () => { id?: number }, { changed, done }: { changed: () => void; done: () => void }) {
  const auth = useAuthStore()
  const find = (id: number) => CourtReservation.include('payments').find(id)
  const bill = useRecord(() => term().id, find)
  const { busy, save } = useSave()
  /** Who should have paid with the last attempt and has not. */
  const failed = shallowRef<Person[]>([])

  async function conclude({ kind, steps, refused, refusal, unanswered }: Attempt) {
    if (refused.length || unanswered.length) bill.replace(await retryUntilResponse(() => find(bill.record!.id)))
    changed()
    if (steps.some(({ userId }) => auth.user && userId === auth.user.id)) auth.refreshUser().catch(() => undefined)
    const booking = bill.record!
    const missed = [...refused, ...unanswered.filter(step => !step.isDone(booking))]
    failed.value = payersOf(booking).filter(({ id }) => missed.some(({ userId }) => userId === id) && !paymentOf(booking, id))
    if (missed.length) return toast.danger(reasonOf(refusal, texts[kind].failure))
    toast.success(texts[kind].success)
    done()
  }

  const run = (kind: Attempt['kind'], steps: Step[]) => save(async () => {
    failed.value = []
    const stored = await find(bill.record!.id)
    if (stored.deleted_at && kind === 'payment') {
      toast.danger('rezervacijaJeOtkazana')
      changed()
      return done()
    }
    if (!isSameBill(bill.record!, stored)) {
      bill.record = stored
      toast.info('rezervacijaSeUMeuvremenuPromijenilaProvjeriIznosIP')
      return
    }
    const answers = await Promise.allSettled(steps.map(step => step.send()))
    const attempt: Attempt = { kind, steps, refused: [], unanswered: [] }
    answers.forEach((answer, i) => {
      if (answer.status === 'fulfilled') return
      if (!isRefusal(answer.reason)) return attempt.unanswered.push(steps[i]!)
      attempt.refused.push(steps[i]!)
      attempt.refusal ??= answer.reason
    })
    await conclude(attempt)
  })

  const pay = (bodies: PaymentBody[]) => run('payment', bodies.map(body => ({
    userId: body.player.id,
    send: () => new ReservationPayment(body).for(bill.record!).save(),
    isDone: booking => isRecorded(booking, body, auth.user ? auth.user.id : 0),
  })))

  const reverse = (payment: ReservationPayment) => run('reversal', [{
    userId: payment.user_id,
    async send() {
      const { id, payment_invoice, is_paid } = bill.record!
      // With its receipt the booking would go on counting as paid.
      if (payment_invoice !== null) await CourtReservation.clearReceipt(id, is_paid)
      await new ReservationPayment(payment).for(bill.record!).delete()
    },
    isDone: booking => isReversed(booking, payment),
  }])

  return { bill, busy, pay, reverse, failed }
}
