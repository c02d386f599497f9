import { computed, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import type { League } from '@/models/League'
import { localePath } from '@/router/locale'
import { leaguePage } from '@/rules/competition'

/**
 * A league goes on from page to page. A link, or the way back, may name one that it has left: that leads to where
 * the league stands. Answers whether it does.
 */
export function useStage(league: () => League | undefined, belongsHere: (league: League) => boolean) {
  const router = useRouter()
  const path = useRoute().path.replace(/\/$/, '')
  const page = computed(() => {
    const shown = league()
    return shown && !belongsHere(shown) ? localePath(leaguePage(shown)) : path
  })
  watch(page, elsewhere => elsewhere !== path && router.replace(elsewhere), { immediate: true })
  return computed(() => page.value !== path)
}
