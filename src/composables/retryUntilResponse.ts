import { isRefusal } from '@/app/http'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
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

/** Who asks, and in which club. */
export function asker() {
  const { user } = useAuthStore()
  return `${user && user.id} ${useClubStore().id}`
}

/** Its user has signed out or gone to another club, which would answer for itself: nobody can tell him how it ended. */
export const outOfReach = new Error()

/**
 * Asks how something ended until the back end answers, also when its user has left the screen, and tells him what
 * is being waited for. `unanswered` runs whenever no answer came; `whose` is who began it.
 */
export async function retryUntilResponse<T>(ask: () => Promise<T>, unanswered = () => {}, whose = asker()) {
  let notice: Toast | undefined
  try {
    for (let pause = 1000; ; pause = Math.min(2 * pause, 30_000)) {
      const [answer] = await Promise.allSettled([ask()])
      if (asker() !== whose) throw outOfReach
      if (answer.status === 'fulfilled') return answer.value
      if (isRefusal(answer.reason)) throw answer.reason
      notice ??= toast.info('nijeStigaoOdgovorProvjeravamoJeLiSpremljeno', null, Infinity)
      unanswered()
      await networkOr(pause)
    }
  } finally {
    if (notice) dismiss(notice)
  }
}
