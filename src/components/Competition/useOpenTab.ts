import { computed } from 'vue'
import { useHistoryState } from '@/composables/useHistoryState'

/**
 * The open tab of a competition, which the back button restores. `first` is open until the user chooses another one.
 * `tabs` are the tabs that the user has at present. Some load later than the rest, and a restored one may be gone.
 */
export function useOpenTab(first: () => string, tabs: () => (string | false)[]) {
  const chosen = useHistoryState('tab', '')
  return computed({
    get: () => (tabs().includes(chosen.value) ? chosen.value : first()),
    set(tab: string | undefined) {
      // The tabs send `undefined` if the chosen one isn't rendered yet.
      if (tab === undefined) return
      // The first tab isn't stored: a tournament has another one after its end.
      chosen.value = tab === first() ? '' : tab
    },
  })
}
