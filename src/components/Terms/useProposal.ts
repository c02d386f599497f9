import { reactive, ref, shallowRef } from 'vue'
import { closeOnBack } from '@/composables/backButton'
import type { Term } from '@/rules/proposal'
import { earliestFirst } from '@/rules/reservationBody'

/** The state of a new proposal: the selected court times, and whether the user is reviewing them. */
export function useProposal() {
  const terms = shallowRef<Term[]>([])
  const isReviewing = ref(false)

  closeOnBack(isReviewing)

  function remove(index: number) {
    terms.value = terms.value.filter((_, i) => i !== index)
    if (!terms.value.length) isReviewing.value = false
  }

  return reactive({
    terms,
    isReviewing,
    add: (term: Term) => void (terms.value = [...terms.value, earliestFirst(term)]),
    remove,
    review: (isOpen: boolean) => void (isReviewing.value = isOpen),
  })
}

export type Proposal = ReturnType<typeof useProposal>
