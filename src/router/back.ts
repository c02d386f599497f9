import { router } from '.'
import { localePath } from './locale'

/** Goes back to the previous page, or to the home page if there is none. Resolves when that page is open. */
export async function goBack() {
  if (!router.options.history.state.back) return void await router.replace(localePath('/'))
  await new Promise<void>(resolve => {
    const stop = router.afterEach(() => {
      stop()
      resolve()
    })
    router.back()
  })
}
