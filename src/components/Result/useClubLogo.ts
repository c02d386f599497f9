import { computed, shallowRef } from 'vue'
import { Club } from '@/models/Club'
import { useClubStore } from '@/store/club'

const logos = shallowRef<Map<number, string | null>>()
let asking: Promise<void> | undefined

/** All cards share one question; when it fails, a later card asks again. */
async function load() {
  const clubs = await Club.query().all().catch(() => undefined)
  asking = undefined
  if (clubs) logos.value = new Map(clubs.map(({ id, logo }) => [id, logo]))
}

/** In the portal, where results of all clubs stand together, the logo of the one a result comes from. */
export function useClubLogo(clubId: () => number | undefined) {
  const club = useClubStore()
  if (club.isPortal && !logos.value) asking ??= load()
  return computed(() => (club.isPortal ? logos.value?.get(clubId() ?? 0) : undefined))
}
