import { shallowRef, watch } from 'vue'
import { router } from '.'

/** A page was asked for and is not there yet. */
export const isLeading = shallowRef(false)

router.beforeEach(() => void (isLeading.value = true))
router.afterEach(() => void (isLeading.value = false))
router.onError(() => void (isLeading.value = false))

/** Resolves when no other page is on its way. */
export const pageStands = () => new Promise<void>(resolve => {
  if (!isLeading.value) return resolve()
  watch(isLeading, () => resolve(), { once: true, flush: 'sync' })
})
