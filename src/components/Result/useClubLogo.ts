import { computed, shallowRef } from 'vue'
import { Club } from '@/models/Club'
import { useClubStore } from '@/store/club'

const logos = shallowRef<Map<number, string | null>>()
let pending: Promise<void> | undefined

/** Loads the logos once for all cards. After a failure, the next card tries again. */
async function load() {
  const clubs = await Club.query().all().catch(() => undefined)
  pending = undefined
  if (clubs) logos.value = new Map(clubs.map(({ id, logo }) => [id, logo]))
}

/** The logo of a result's club. Only in the portal, which lists the results of all clubs. */
export function useClubLogo(clubId: () => number | undefined) {
  const club = useClubStore()
  if (club.isPortal && !logos.value) pending ??= load()
  return computed(() => (club.isPortal ? logos.value?.get(clubId() ?? 0) : undefined))
}
