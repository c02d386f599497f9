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

/** Stores the club, the signed-in user, the preferences and the versions on this device, and restores them. */
export const persistence: Step = () => {
  const preferences = useUserPreferenceStore()
  const records = [useClubStore(), useAuthStore(), useAppStore()]
  const saved = readSaved()
  // Merges the preferences, so that new ones keep their defaults. Replaces the fields of the other stores.
  preferences.$patch(saved[preferences.$id] ?? {})
  for (const store of records) {
    const known = Object.entries(saved[store.$id] ?? {}).filter(([key]) => key in store.$state)
    Object.assign(store.$state, Object.fromEntries(known))
  }

  const stores = [preferences, ...records]
  const auth = useAuthStore()
  function write() {
    // Another window has signed out or signed in another user. This window still has the previous one.
    if (auth.isOutdated()) return
    storage.write(storageKey, JSON.stringify(Object.fromEntries(stores.map(store => [store.$id, store.$state]))))
  }
  for (const store of stores) store.$subscribe(write, { detached: true })
}
