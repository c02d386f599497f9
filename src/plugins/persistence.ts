import { storage } from '@/app/storage'
import { useAppStore } from '@/store/app'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useUserPreferenceStore } from '@/store/userPreference'
import type { Step } from '.'

const storageKey = 'velmora'

function readSaved(): Record<string, object | undefined> {
  try {
    return JSON.parse(storage.read(storageKey) ?? '{}') ?? {}
  } catch {
    return {}
  }
}

/** Keeps the club, the signed-in user, the preferences and the versions on this device. */
export const persistence: Step = () => {
  const preferences = useUserPreferenceStore()
  const records = [useClubStore(), useAuthStore(), useAppStore()]
  const saved = readSaved()
  // A preference that an older build did not know keeps its default; a record's values are taken whole.
  preferences.$patch(saved[preferences.$id] ?? {})
  for (const store of records) {
    const known = Object.entries(saved[store.$id] ?? {}).filter(([key]) => key in store.$state)
    Object.assign(store.$state, Object.fromEntries(known))
  }

  const stores = [preferences, ...records]
  const auth = useAuthStore()
  // While another window's sign-out or sign-in has not reached this one, its user is the former one.
  const write = () => auth.isOutdated() || storage.write(storageKey, JSON.stringify(Object.fromEntries(stores.map(store => [store.$id, store.$state]))))
  for (const store of stores) store.$subscribe(write, { detached: true })
}
