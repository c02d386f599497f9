import { shallowRef, type ShallowRef } from 'vue'
import { sayWhyInput } from '@/composables/sayWhy'
import { useDraft } from '@/composables/useDraft'
import type { Roster } from '@/models/Roster'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

interface Kind<Settings, Record> {
  done: string
  /** Stores the settings, in the record of that id if there is one. */
  store: (settings: Settings, id?: number) => Promise<Record>
  /** All that the user made: when no answer comes, the latest tells whether the new one is there. */
  own: () => Promise<Record[]>
  find: (id: number) => Promise<Record>
  /** The page that goes on with it. */
  next: (record: Record) => string
}

export const latestOf = <T extends { id: number }>(records: T[]): T | undefined => records.sort((a, b) => b.id - a.id)[0]

/** Keeps what a wizard has gathered; from then on the league or tournament takes documents. */
export function useNewCompetition<Settings extends object, Record extends Roster>(fresh: Settings, kind: Kind<Settings, Record>) {
  const { draft, save } = useDraft(fresh)
  const made = shallowRef() as ShallowRef<Record | undefined>
  /** The chosen document, until it is uploaded. Stays while another step is open. */
  const newDocument = shallowRef<File>()
  let latest: Record | undefined

  /** Pressed again after a step back, it changes the one that there is. */
  const createLiga = () => save({
    done: kind.done,
    failed: sayWhyInput,
    state: made.value ? undefined : async () => (latest = latestOf(await kind.own()))?.id,
    next: () => void (made.value ??= latest),
  }, async settings => {
    const id = made.value?.id
    const stored = await kind.store(settings, id)
    if (!id) stored.admit({ admins: [useAuthStore().user as object] }).catch(() => undefined)
    made.value = stored
  })

  async function getLeague() {
    made.value = await kind.find(made.value!.id).catch(() => made.value)
  }

  async function leave() {
    await router.replace(localePath(kind.next(made.value!)))
    return true
  }

  return { newLiga: draft, made, newDocument, createLiga, getLeague, leave }
}
