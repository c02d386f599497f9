import { reactive, ref, shallowRef } from 'vue'
import { closeOnBack } from '@/composables/backButton'
import type { Term } from '@/rules/proposal'
import { earliestFirst } from '@/rules/reservationBody'

/** A proposal that is being put together: terms are picked on courts and days, then looked over and sent. */
export function useProposal() {
  const terms = shallowRef<Term[]>([])
  const isReviewed = ref(false)

  closeOnBack(isReviewed)

  function remove(index: number) {
    terms.value = terms.value.filter((_, i) => i !== index)
    if (!terms.value.length) isReviewed.value = false
  }

  return reactive({
    terms,
    isReviewed,
    add: (term: Term) => void (terms.value = [...terms.value, earliestFirst(term)]),
    remove,
    review: (on: boolean) => void (isReviewed.value = on),
  })
}

export type Proposal = ReturnType<typeof useProposal>
