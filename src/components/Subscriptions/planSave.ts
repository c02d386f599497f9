import { showError } from '@/composables/showError'
import type { SaveOptions } from '@/composables/useSave'
import { SubscriptionPlan } from '@/models/SubscriptionPlan'

/**
 * The options to save a plan, without `next`. If the response is lost, the number of plans with this name shows
 * whether a new one was saved.
 */
export const planSave = ({ id, name }: SubscriptionPlan): SaveOptions => ({
  done: 'Uspješno ste spremili promjene',
  failed: showError,
  state: id ? undefined : async () => (await SubscriptionPlan.query().all()).filter(plan => plan.name === name).length,
})
