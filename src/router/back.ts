import { router } from '.'
import { localePath } from './locale'

/** One step back; a page opened by its address alone has none, and leads home. Resolves when that page stands. */
export async function goBack() {
  if (!router.options.history.state.back) return void await router.replace(localePath('/'))
  await new Promise<void>(stands => {
    const stop = router.afterEach(() => {
      stop()
      stands()
    })
    router.back()
  })
}
