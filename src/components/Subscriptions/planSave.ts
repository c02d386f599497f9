import { showError } from '@/composables/showError'
import type { SaveOptions } from '@/composables/useSave'
import { SubscriptionPlan } from '@/models/SubscriptionPlan'

/** How a plan is saved, without what follows. When the answer about a new one gets lost, those of its name tell whether it was made. */
export const planSave = ({ id, name }: SubscriptionPlan): SaveOptions => ({
  done: 'Uspješno ste spremili promjene',
  failed: showError,
  state: id ? undefined : async () => (await SubscriptionPlan.query().all()).filter(plan => plan.name === name).length,
})
