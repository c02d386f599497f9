import { shallowRef, watch } from 'vue'
import { useList } from '@/composables/useList'
import { useRemoval } from '@/composables/useRemoval'
import type { BaseModel, ModelClass } from '@/models/BaseModel'
import { Query } from '@/models/query'

/** The club's categories of one type, to select, add, edit and delete. `deletedMessage`: shown after deleting one. */
export function useCategories<T extends BaseModel & { id: number }>(model: ModelClass<T>, deletedMessage: string) {
  const list = useList(() => new Query<T>(model))
  const selected = shallowRef<T>()
  /** Shows the form instead of the list, for the category with this id or for a new one. */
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
    success: deletedMessage,
    failure: 'Došlo je do greške. Pokušajte ponovno.',
    next: closeForm,
  })

  return { list, selected, edited, closeForm, busy, remove }
}
