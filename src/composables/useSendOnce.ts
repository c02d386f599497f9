import { isRefusal } from '@/app/http'

/** Sends what nobody should get twice: when no answer comes, and before another try, `isThere` tells whether it has arrived. */
export function useSendOnce() {
  let isOpen = false

  return async (send: () => Promise<unknown>, isThere: () => Promise<boolean>) => {
    if (isOpen && await isThere()) {
      isOpen = false
      return
    }
    isOpen = true
    try {
      await send()
    } catch (error) {
      if (isRefusal(error)) isOpen = false
      if (isRefusal(error) || !await isThere()) throw error
    }
    isOpen = false
  }
}
