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
  /** None where the order has none. */
  job?: WorkOrder
  /** None where the job stands alone. */
  order?: ShopOrder
}

/** A colleague has finished or cancelled the job, or taken money for it, since it was shown. */
const hasMovedOn = new Error()

/** A job with its order, shown in one piece; what its page changes of it are its status and who does it. */
export function useJobDraft(find: () => Promise<Found>, next: SaveOptions['next']) {
  const { save: saveDraft, ...form } = useDraft(async () => {
    const { job, order } = await find()
    return { job, order, status: job?.status, assignee: job?.assignee }
  })
  const { loaded, draft } = form

  /** Its user chose by what he saw: he is shown how the job stands, and may choose again. */
  async function fail(error: unknown) {
    if (error !== hasMovedOn) return showError(error)
    toast.danger('radniNalogSeUMeuvremenuPromijenioNitaNijeSpremljen')
    draft.value!.status = loaded.record!.status
    await loaded.reload()
  }

  /** Saves what was changed; `end` is how the job ends with it. What a cancelled job's order has paid is given back, so its user hears of it. */
  async function save(end?: JobStatus, question?: string) {
    const { job, order } = loaded.record!
    const paysBack = (end ?? draft.value!.status) === 'cancelled' && job?.status !== 'cancelled' && order?.is_paid
    const subtitle = paysBack ? t('plaenoNovacSeVraaNaAkontacijskiRaunAkoJeSNjegaPlae', { paid: currency(order.total) }) : question
    return (!subtitle || await confirmAction({ subtitle })) && store(end)
  }

  const store = (end?: JobStatus) => saveDraft({ done: 'Uspješno ste spremili radni nalog', failed: fail, next }, async ({ job, order, assignee, ...changed }) => {
    const status = end ?? changed.status
    const isPaidSince = status === 'cancelled' && order?.is_paid && !loaded.record!.order?.is_paid
    if (![status, loaded.record!.status].includes(job!.status) || isPaidSince) throw hasMovedOn
    if (!order) return new WorkOrder({ id: job!.id, status }).save()
    return new WorkOrder({ ...job, status, assignee: assignee ?? {} }).for(order).save()
  })

  return { ...form, save }
}

/** The order of the page's address, with its job to change. */
export function useOrderDraft() {
  const id = String(useRoute().params.id)
  return useJobDraft(async () => {
    const order = await ShopOrder.whole().find(id)
    return { order, job: jobOf(order) }
  }, '..')
}
