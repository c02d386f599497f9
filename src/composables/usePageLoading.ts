import { computed, onScopeDispose, ref, watch } from 'vue'

const working = ref(false)
const opening = ref(false)

/** Whether the page-loading indicator shows. */
export const pageLoading = computed(() => working.value || opening.value)

/** For pages, around their own long operations. */
export const loadingIndicator = {
  start: () => void (working.value = true),
  finish: () => void (working.value = false),
}

/** The same for a page that waits for its record. */
export function useLoadingIndicator(isWaiting: () => boolean) {
  watch(isWaiting, waits => (working.value = waits), { immediate: true })
  onScopeDispose(loadingIndicator.finish)
}

/** Most pages are there at once; only a wait that is felt is shown. */
const felt = 200
let timer: ReturnType<typeof setTimeout> | undefined

/** A page was asked for, or has come. */
export function setPageOpening(isOpening: boolean) {
  clearTimeout(timer)
  if (isOpening) timer = setTimeout(() => (opening.value = true), felt)
  else opening.value = false
}
