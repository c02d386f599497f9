import { ref, watch } from 'vue'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'
import { SubscriptionPlan } from '@/models/SubscriptionPlan'
import type { PlanFields } from '@/rules/subscription'

/** A plan being written. The second warning never goes out before the first. */
export function usePlanForm(start: () => PlanFields) {
  const plan = ref(start())
  const { busy, save: saveOnce } = useSave()

  watch(() => plan.value.warnings[0].when, days => {
    const [, second] = plan.value.warnings
    second.when = Math.max(second.when, days)
  })

  /** What is missing is for the back end to refuse. */
  async function save() {
    const saved = await saveOnce(() => new SubscriptionPlan(plan.value).save())
    if (saved) toast.success('Uspješno ste spremili kategoriju')
    return saved
  }

  return { plan, busy, save }
}
