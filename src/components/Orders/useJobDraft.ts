import { useRoute } from 'vue-router'
import { goBack } from '@/components/Headers/BackLink.vue'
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

/** A job with its order, shown in one piece; what its page changes of it are its status and who does it. */
export function useJobDraft(find: () => Promise<Found>, next: SaveOptions['next']) {
  const { save: saveDraft, ...draft } = useDraft(async () => {
    const { job, order } = await find()
    return { job, order, status: job?.status, assignee: job?.assignee }
  })

  /** Saves what was changed; `end` is how the job ends with it. */
  const save = (end?: JobStatus) => saveDraft({ done: 'Uspješno ste spremili radni nalog', next }, ({ job, order, assignee, ...changed }) => {
    const status = end ?? changed.status
    if (!order) return new WorkOrder({ id: job!.id, status }).save()
    return new WorkOrder({ ...job, status, assignee: assignee ?? {} }).for(order).save()
  })

  return { ...draft, save }
}

/** The order of the page's address, with its job to change. */
export function useOrderDraft() {
  const id = String(useRoute().params.id)
  return useJobDraft(async () => {
    const order = await ShopOrder.whole().find(id)
    return { order, job: jobOf(order) }
  }, goBack)
}
