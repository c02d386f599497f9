import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { useRoute } from 'vue-router'
import { goBack } from '@/components/Headers/BackLink.vue'
import { toast } from '@/composables/toast'
import { useRecord } from '@/composables/useRecord'
import { useSave } from '@/composables/useSave'
import { ShopOrder } from '@/models/ShopOrder'
import { WorkOrder } from '@/models/WorkOrder'
import { jobOf } from '@/rules/orders'

const stateOf = (job: WorkOrder) => `${job.status} ${job.assignee?.id}`

/** A job whose status and assignee are changed on its page; a reload takes no change away. */
export function useJobDraft(stored: () => WorkOrder | undefined, orderOf: () => ShopOrder | undefined, done: () => void) {
  const { busy, save: saveOnce } = useSave()
  const job = shallowRef<WorkOrder>()
  const kept = ref('')
  const isChanged = computed(() => job.value !== undefined && stateOf(job.value) !== kept.value)

  watch(stored, found => {
    if (!found || isChanged.value) return
    job.value = reactive(new WorkOrder(found)) as WorkOrder
    kept.value = stateOf(found)
  }, { immediate: true })

  const save = () => saveOnce(async () => {
    const changed = job.value!
    const order = orderOf()
    if (order) await new WorkOrder({ ...changed, assignee: changed.assignee ?? {} }).for(order).save()
    else await new WorkOrder({ id: changed.id, status: changed.status }).save()
    toast.success('Uspješno ste spremili radni nalog')
    done()
  })

  return { job, isChanged, busy, save }
}

/** The order of the page's address, with its job to change. */
export function useOrderDraft() {
  const id = String(useRoute().params.id)
  const order = useRecord(() => id, () => ShopOrder.whole().find(id))
  return { order, ...useJobDraft(() => order.record && jobOf(order.record), () => order.record, goBack) }
}
