import { shallowRef, watch } from 'vue'
import { useList } from '@/composables/useList'
import { useRemoval } from '@/composables/useRemoval'
import type { BaseModel, ModelClass } from '@/models/BaseModel'
import { Query } from '@/models/query'

/** The club's categories of one kind: one may be chosen, and each edited, added and deleted. */
export function useCategories<T extends BaseModel & { id: number }>(model: ModelClass<T>, deleted: string) {
  const list = useList(() => new Query<T>(model))
  const selected = shallowRef<T>()
  /** What the form in the list's place changes: a category by its id, or a new one. */
  const edited = shallowRef<{ id?: number }>()

  watch(() => list.items, items => {
    if (selected.value) selected.value = items.find(({ id }) => id === selected.value!.id)
  })

  async function closeForm() {
    await list.reload()
    edited.value = undefined
  }

  const { busy, remove } = useRemoval({
    question: 'eliteObrisatiKategoriju',
    consequence: 'Potvrdom će kategorija biti obrisana',
    success: deleted,
    failure: 'Došlo je do greške. Pokušajte ponovno.',
    next: closeForm,
  })

  return { list, selected, edited, closeForm, busy, remove }
}
