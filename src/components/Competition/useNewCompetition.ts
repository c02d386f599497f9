import { shallowRef, type ShallowRef } from 'vue'
import { showInputError } from '@/composables/showError'
import { useDraft } from '@/composables/useDraft'
import { guardLeaving } from '@/composables/unsavedInput'
import type { Roster } from '@/models/Roster'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

interface Options<Settings, Stored> {
  /** Shown after the save. A message key. */
  done: string
  /** Saves the settings as a new record, or in the record with this id. */
  store: (settings: Settings, id?: number) => Promise<Stored>
  /** Loads all records that the user has created. After a lost response, the latest one shows whether the save succeeded. */
  findOwn: () => Promise<Stored[]>
  find: (id: number) => Promise<Stored>
  /** The page that follows the wizard. */
  next: (record: Stored) => string
}

export const latestOf = <T extends { id: number }>(records: T[]): T | undefined => records.sort((a, b) => b.id - a.id)[0]

/** Saves the settings of a wizard as a new league or tournament. Documents can be added after that. */
export function useNewCompetition<Settings extends object, Stored extends Roster>(defaults: Settings, options: Options<Settings, Stored>) {
  const { draft, save } = useDraft(defaults)
  const created = shallowRef() as ShallowRef<Stored | undefined>
  /** The chosen document, until it is uploaded. Stays while another step is open. */
  const newDocument = shallowRef<File>()
  guardLeaving(() => newDocument.value !== undefined)
  let latest: Stored | undefined

  async function findLatest() {
    latest = latestOf(await options.findOwn())
    return latest?.id
  }

  /** Creates the record. If the user goes back and saves again, updates it. */
  const createLiga = () => save({
    done: options.done,
    failed: showInputError,
    state: created.value ? undefined : findLatest,
    next() {
      created.value ??= latest
    },
  }, async settings => {
    const id = created.value?.id
    const stored = await options.store(settings, id)
    if (!id) stored.admit({ admins: [useAuthStore().user as object] }).catch(() => undefined)
    created.value = stored
  })

  async function getLeague() {
    created.value = await options.find(created.value!.id).catch(() => created.value)
  }

  async function openNextPage() {
    await router.replace(localePath(options.next(created.value!)))
    return true
  }

  return { newLiga: draft, created, newDocument, createLiga, getLeague, openNextPage }
}
