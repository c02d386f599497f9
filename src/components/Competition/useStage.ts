import { computed, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { localePath } from '@/router/locale'
import { isLeague, leaguePage, type Competition } from '@/rules/competition'
import { cupPage } from '@/rules/tournament'

/**
 * Each status of a league or a tournament has its own page. An old link or the back button may open a page of an
 * earlier status: redirects to the current one. Returns whether it redirects.
 */
export function useStage<T extends Competition>(competition: () => T | undefined, belongsHere: (competition: T) => boolean) {
  const router = useRouter()
  const path = useRoute().path.replace(/\/$/, '')
  const page = computed(() => {
    const current: T | undefined = competition()
    if (!current || belongsHere(current)) return path
    return localePath(isLeague(current) ? leaguePage(current) : cupPage(current))
  })
  watch(page, current => current !== path && router.replace(current), { immediate: true })
  return computed(() => page.value !== path)
}
