import { computed, onScopeDispose, ref, watch } from 'vue'
import { setScreenOpening } from '@/app/taps'

const working = ref(false)
const opening = ref(false)

/** Whether the page-loading indicator is visible. */
export const pageLoading = computed(() => working.value || opening.value)

/** Shows the indicator during a page's long operation. */
export const loadingIndicator = {
  start: () => void (working.value = true),
  finish: () => void (working.value = false),
}

/** Shows the indicator while `isWaiting` returns true, such as for a page's record. */
export function useLoadingIndicator(isWaiting: () => boolean) {
  watch(isWaiting, waits => (working.value = waits), { immediate: true })
  onScopeDispose(loadingIndicator.finish)
}

/** Milliseconds. Most pages open faster, without an indicator. */
const indicatorDelay = 200
let timer: ReturnType<typeof setTimeout> | undefined

/** Called when the router starts to open a page (true), and when it has finished (false). */
export function setPageOpening(isOpening: boolean) {
  setScreenOpening(isOpening)
  clearTimeout(timer)
  if (isOpening) timer = setTimeout(() => (opening.value = true), indicatorDelay)
  else opening.value = false
}
