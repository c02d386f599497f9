import { useRoute } from 'vue-router'
import { t } from '@/app/i18n'
import { confirmAction } from '@/composables/confirmAction'
import { showError } from '@/composables/showError'
import { toast } from '@/composables/toast'
import { useDraft } from '@/composables/useDraft'
import type { SaveOptions } from '@/composables/useSave'
import { ShopOrder } from '@/models/ShopOrder'
import { WorkOrder, type JobStatus } from '@/models/WorkOrder'
import { currency } from '@/app/money'
import { jobOf } from '@/rules/orders'

interface Found {
  /** Undefined if the order has no job. */
  job?: WorkOrder
  /** Undefined if the job belongs to no order. */
  order?: ShopOrder
}

/** Thrown if a colleague has finished, cancelled or charged the job since it was loaded. */
const changedByColleague = new Error()

/** The form data of a job and its order. The page can change the status and the assignee. */
export function useJobDraft(find: () => Promise<Found>, next: SaveOptions['next']) {
  const { save: saveDraft, ...form } = useDraft(async () => {
    const { job, order } = await find()
    return { job, order, status: job?.status, assignee: job?.assignee }
  })
  const { loaded, draft } = form

  /** After a change by a colleague, nothing is saved: the user sees the current state and can select again. */
  async function fail(error: unknown) {
    if (error !== changedByColleague) return showError(error)
    toast.danger('radniNalogSeUMeuvremenuPromijenioNitaNijeSpremljen')
    draft.value!.status = loaded.record!.status
    await loaded.reload()
  }

  /**
   * Saves the changes. `end`: also ends the job with this status. Cancelling a job refunds its order, so the user has
   * to confirm the refund.
   */
  async function save(end?: JobStatus, question?: string) {
    const { job, order } = loaded.record!
    const isRefunded = (end ?? draft.value!.status) === 'cancelled' && job?.status !== 'cancelled' && order?.is_paid
    const subtitle = isRefunded ? t('plaenoNovacSeVraaNaAkontacijskiRaunAkoJeSNjegaPlae', { paid: currency(order.total) }) : question
    if (subtitle && !await confirmAction({ subtitle })) return false
    return store(end)
  }

  const store = (end?: JobStatus) => saveDraft({ done: 'Uspješno ste spremili radni nalog', failed: fail, next }, async ({ job, order, assignee, ...changed }) => {
    const status = end ?? changed.status
    const isPaidSince = status === 'cancelled' && order?.is_paid && !loaded.record!.order?.is_paid
    if (![status, loaded.record!.status].includes(job!.status) || isPaidSince) throw changedByColleague
    if (!order) return new WorkOrder({ id: job!.id, status }).save()
    return new WorkOrder({ ...job, status, assignee: assignee ?? {} }).for(order).save()
  })

  return { ...form, save }
}

/** The form data of the order in the page's address, and of its job. */
export function useOrderDraft() {
  const id = String(useRoute().params.id)
  return useJobDraft(async () => {
    const order = await ShopOrder.whole().find(id)
    return { order, job: jobOf(order) }
  }, '..')
}
