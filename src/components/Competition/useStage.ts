import { computed, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { localePath } from '@/router/locale'
import { isLeague, leaguePage, type Competition } from '@/rules/competition'
import { cupPage } from '@/rules/tournament'

/**
 * A league or a tournament goes on from page to page. A link, or the way back, may name one that it has left: that
 * leads to where it stands. Answers whether it does.
 */
export function useStage<T extends Competition>(competition: () => T | undefined, belongsHere: (competition: T) => boolean) {
  const router = useRouter()
  const path = useRoute().path.replace(/\/$/, '')
  const page = computed(() => {
    const shown: T | undefined = competition()
    if (!shown || belongsHere(shown)) return path
    return localePath(isLeague(shown) ? leaguePage(shown) : cupPage(shown))
  })
  watch(page, elsewhere => elsewhere !== path && router.replace(elsewhere), { immediate: true })
  return computed(() => page.value !== path)
}
