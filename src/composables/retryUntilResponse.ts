import { failureStatus, isTemporary } from '@/app/http'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { dismiss, toast, type Toast } from './toast'

/** Resolves when the network is back, or after `delay` milliseconds. */
const networkOr = (delay: number) => new Promise<void>(resolve => {
  const goOn = () => {
    clearTimeout(timer)
    window.removeEventListener('online', goOn)
    resolve()
  }
  const timer = setTimeout(goOn, delay)
  window.addEventListener('online', goOn)
})

/** The signed-in user and the current club, as a text to compare. */
export function currentSession() {
  const { user } = useAuthStore()
  return `${user && user.id} ${useClubStore().id}`
}

/** Thrown after a sign-out or a change of club: the back end would respond for another user or club. */
export const sessionChanged = new Error()

/**
 * Repeats `request` until the back end responds, also after the user has left the screen. Shows a notice while it
 * waits. `onNoResponse` runs after each attempt without a response. `session` is the one in which the work began.
 */
export async function retryUntilResponse<T>(request: () => Promise<T>, onNoResponse = () => {}, session = currentSession()) {
  let notice: Toast | undefined
  try {
    for (let delay = 1000; ; delay = Math.min(2 * delay, 30_000)) {
      const [result] = await Promise.allSettled([request()])
      if (currentSession() !== session) throw sessionChanged
      if (result.status === 'fulfilled') return result.value
      if (!isTemporary(failureStatus(result.reason))) throw result.reason
      notice ??= toast.info('nijeStigaoOdgovorProvjeravamoJeLiSpremljeno', null, Infinity)
      onNoResponse()
      await networkOr(delay)
    }
  } finally {
    if (notice) dismiss(notice)
  }
}
