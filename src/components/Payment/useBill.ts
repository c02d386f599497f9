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

/** One payment or reversal. `isDone` checks in a reloaded booking whether it has succeeded. */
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
  /** The error of the first refused step. */
  refusal?: unknown
  /** Steps without a response. They may have succeeded. */
  unanswered: Step[]
}

/**
 * Loads a booking with its payments, pays it and reverses payments. Several payments are sent at the same time.
 * `done` runs if all of them have succeeded. After a failure the booking is loaded again, to show what was paid.
 * `changed` runs after each attempt, even if the user has closed the form before the response arrived.
 */
export function useBill(term: () => { id?: number }, { changed, done }: { changed: () => void; done: () => void }) {
  const auth = useAuthStore()
  const find = (id: number) => CourtReservation.include('payments').find(id)
  const bill = useRecord(() => term().id, find)
  const { busy, save } = useSave()
  /** Players with a failed payment in the last attempt. */
  const failed = shallowRef<Person[]>([])

  async function finish({ kind, steps, refused, refusal, unanswered }: Attempt) {
    if (refused.length || unanswered.length) bill.replace(await retryUntilResponse(() => find(bill.record!.id)))
    changed()
    if (steps.some(({ userId }) => auth.user && userId === auth.user.id)) auth.refreshUser().catch(() => undefined)
    const booking = bill.record!
    const failedSteps = [...refused, ...unanswered.filter(step => !step.isDone(booking))]
    failed.value = payersOf(booking).filter(({ id }) => failedSteps.some(({ userId }) => userId === id) && !paymentOf(booking, id))
    if (failedSteps.length) return toast.danger(reasonOf(refusal, texts[kind].failure))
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
    const results = await Promise.allSettled(steps.map(step => step.send()))
    const attempt: Attempt = { kind, steps, refused: [], unanswered: [] }
    results.forEach((result, i) => {
      if (result.status === 'fulfilled') return
      if (!isRefusal(result.reason)) return attempt.unanswered.push(steps[i]!)
      attempt.refused.push(steps[i]!)
      attempt.refusal ??= result.reason
    })
    await finish(attempt)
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
      // With a receipt number the booking would still count as paid.
      if (payment_invoice) await CourtReservation.clearReceipt(id, is_paid)
      await new ReservationPayment(payment).for(bill.record!).delete()
    },
    isDone: booking => isReversed(booking, payment),
  }])

  return { bill, busy, pay, reverse, failed }
}
