/*
 * Lists the records of one model and lets one be selected, stored or deleted. Both changes run
 * through the shared `save`, and only after a success do they show a toast and reload the list.
 * The watcher then carries the selection over to the new items.
 */
import { shallowRef, watch } from 'vue'
import { confirmAction } from '@/composables/confirmAction'
import { toast } from '@/composables/toast'
import { useList } from '@/composables/useList'
import { useSave } from '@/composables/useSave'
import type { BaseModel, ModelClass } from '@/models/BaseModel'
import { Query } from '@/models/query'
import { useClubStore } from '@/store/club'

/** The club's categories of one kind: one may be chosen, and each edited, added and deleted. */
export function useCategories<T extends BaseModel & { id: number }>(model: ModelClass<T>, deleted: string) {
  const club = useClubStore()
  const { busy, save } = useSave()
  const list = useList(() => new Query<T>(model))
  const selected = shallowRef<T>()

  // The selection is looked up again by id, so that it points to the reloaded record. A deleted
  // category is no longer found, which clears the selection.
  watch(() => list.items, items => {
    if (selected.value) selected.value = items.find(({ id }) => id === selected.value!.id)
  })

  /** Answers whether it was saved. */
  async function store(fields: object) {
    // `club_id` comes last, so it wins over one in `fields`.
    if (!await save(() => new model({ ...fields, club_id: club.id }).save())) return false
    toast.success('Uspješno ste spremili kategoriju')
    await list.reload()
    return true
  }

  /** Answers whether it was deleted. */
  async function remove(category: T) {
    if (!await confirmAction({ title: 'eliteObrisatiKategoriju', subtitle: 'Potvrdom će kategorija biti obrisana' })) return false
    if (!await save(() => category.delete())) return false
    toast.success(deleted)
    await list.reload()
    return true
  }

  return { list, selected, busy, save, store, remove }
}
