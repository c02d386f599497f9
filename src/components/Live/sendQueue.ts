import { ref } from 'vue'
import { isRefusal } from '@/app/http'

const retryDelay = 3000

interface Options {
  /** Sends the current state. */
  send: () => Promise<void>
  refused: (error: unknown) => void
  /** Everything has arrived. */
  sent: () => void
}

/**
 * Sends one request at a time, so that none overtakes a newer one. Changes made in the meantime go out together in the
 * next request. Without a connection it tries again until they arrive.
 */
export function sendQueue({ send, refused, sent }: Options) {
  let isPending = false
  let isClosed = false
  let running: Promise<boolean> | undefined
  let retry: ReturnType<typeof setTimeout> | undefined
  const hasFailed = ref(false)

  async function sendAll() {
    clearTimeout(retry)
    try {
      while (isPending && !isClosed) {
        isPending = false
        await send()
      }
      hasFailed.value = false
      return true
    } catch (error) {
      isPending = true
      hasFailed.value = true
      if (isRefusal(error)) refused(error)
      else retry = setTimeout(flush, retryDelay)
      return false
    } finally {
      running = undefined
      if (!isPending) sent()
    }
  }

  /** Sends pending changes. Resolves to true if everything has arrived. */
  function flush() {
    if (isPending && !isClosed) running ??= sendAll()
    return running ?? Promise.resolve(!isPending)
  }

  return {
    /** The last request failed. */
    hasFailed,
    isBusy: () => isPending || running !== undefined,
    isClosed: () => isClosed,
    flush,
    /** The state has changed and must be sent. */
    add() {
      isPending = true
      flush()
    },
    /** Drops pending changes, and waits for the running request. */
    async clear() {
      isPending = false
      hasFailed.value = false
      await running
    },
    /** Sends nothing more. */
    close() {
      clearTimeout(retry)
      isClosed = true
      hasFailed.value = false
    },
    reopen() {
      isClosed = false
    },
  }
}
