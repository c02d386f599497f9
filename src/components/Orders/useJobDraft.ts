import { useRoute } from 'vue-router'
import { sayWhy } from '@/composables/sayWhy'
import { toast } from '@/composables/toast'
import { useDraft } from '@/composables/useDraft'
import type { SaveOptions } from '@/composables/useSave'
import { ShopOrder } from '@/models/ShopOrder'
import { WorkOrder, type JobStatus } from '@/models/WorkOrder'
import { jobOf } from '@/rules/orders'

interface Found {
  /** None where the order has none. */
  job?: WorkOrder
  /** None where the job stands alone. */
  order?: ShopOrder
}

/** A colleague has finished or cancelled the job since it was shown. */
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
    if (error !== hasMovedOn) return sayWhy(error)
    toast.danger('radniNalogSeUMeuvremenuPromijenioNitaNijeSpremljen')
    draft.value!.status = loaded.record!.status
    await loaded.reload()
  }

  /** Saves what was changed; `end` is how the job ends with it. */
  const save = (end?: JobStatus) => saveDraft({ done: 'Uspješno ste spremili radni nalog', failed: fail, next }, async ({ job, order, assignee, ...changed }) => {
    const status = end ?? changed.status
    if (![status, loaded.record!.status].includes(job!.status)) throw hasMovedOn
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
