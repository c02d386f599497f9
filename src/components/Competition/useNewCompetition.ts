import { shallowRef, type ShallowRef } from 'vue'
import { showInputError } from '@/composables/showError'
import { useDraft } from '@/composables/useDraft'
import type { Roster } from '@/models/Roster'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

interface Kind<Settings, Stored> {
  done: string
  /** Stores the settings, in the record of that id if there is one. */
  store: (settings: Settings, id?: number) => Promise<Stored>
  /** All that the user made: when no answer comes, the latest tells whether the new one is there. */
  own: () => Promise<Stored[]>
  find: (id: number) => Promise<Stored>
  /** The page that goes on with it. */
  next: (record: Stored) => string
}

export const latestOf = <T extends { id: number }>(records: T[]): T | undefined => records.sort((a, b) => b.id - a.id)[0]

/** Keeps what a wizard has gathered; from then on the league or tournament takes documents. */
export function useNewCompetition<Settings extends object, Stored extends Roster>(fresh: Settings, kind: Kind<Settings, Stored>) {
  const { draft, save } = useDraft(fresh)
  const made = shallowRef() as ShallowRef<Stored | undefined>
  /** The chosen document, until it is uploaded. Stays while another step is open. */
  const newDocument = shallowRef<File>()
  let latest: Stored | undefined

  /** Pressed again after a step back, it changes the one that there is. */
  const createLiga = () => save({
    done: kind.done,
    failed: showInputError,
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
