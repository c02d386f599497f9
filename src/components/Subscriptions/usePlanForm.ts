import { watch } from 'vue'
import { useDraft } from '@/composables/useDraft'
import type { SaveOptions } from '@/composables/useSave'
import type { SubscriptionPlan } from '@/models/SubscriptionPlan'

/** A plan being written. The second warning never goes out before the first. */
export function usePlanForm(find: () => Promise<SubscriptionPlan>) {
  const { save, ...form } = useDraft(find)

  watch(() => form.draft.value?.warnings[0].when, (days = 0) => {
    const second = form.draft.value?.warnings[1]
    if (second) second.when = Math.max(second.when, days)
  })

  /** What is missing is for the back end to refuse. */
  const submit = (next: SaveOptions['next']) => save({ done: 'Uspješno ste spremili kategoriju', next })

  return { ...form, submit }
}
