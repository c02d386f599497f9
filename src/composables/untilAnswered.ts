import { isRefusal } from '@/app/http'
import { dismiss, toast, type Toast } from './toast'

/** The network is back, or so many milliseconds have passed. */
const networkOr = (pause: number) => new Promise<void>(resolve => {
  const goOn = () => {
    clearTimeout(timer)
    window.removeEventListener('online', goOn)
    resolve()
  }
  const timer = setTimeout(goOn, pause)
  window.addEventListener('online', goOn)
})

/**
 * Asks how something ended until the back end answers, also when its user has left the screen, and tells him what
 * is being waited for. `unanswered` runs whenever no answer came.
 */
export async function untilAnswered<T>(ask: () => Promise<T>, unanswered = () => {}) {
  let notice: Toast | undefined
  try {
    for (let pause = 1000; ; pause = Math.min(2 * pause, 30_000)) {
      try {
        return await ask()
      } catch (error) {
        if (isRefusal(error)) throw error
      }
      notice ??= toast.info('nijeStigaoOdgovorProvjeravamoJeLiSpremljeno', null, Infinity)
      unanswered()
      await networkOr(pause)
    }
  } finally {
    if (notice) dismiss(notice)
  }
}
