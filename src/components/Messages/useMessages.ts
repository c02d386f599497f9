import { onScopeDispose, shallowReactive } from 'vue'
import { onResume } from '@/app/phone'
import { onConnectionError } from '@/app/realtime'
import { useChannel } from '@/composables/useChannel'
import { Message } from '@/models/Message'
import { MessageThread } from '@/models/MessageThread'

/** The messages of a thread, oldest first: the newest page at once, older ones on demand, new ones as they are written. */
export function useMessages(threadId: number) {
  const thread = new MessageThread({ id: threadId })
  let nextOlder = 1
  let isClosed = false
  /** The messages among which none is missing. The channel may bring a later one before those of a gap. */
  let whole: Set<number> | undefined

  const state = shallowReactive({ messages: [] as Message[], loading: false, failed: false, hasOlder: false, loadNewest, loadOlder })

  /** The same message may come by a page and by the channel. */
  function add(more: Message[]) {
    const known = new Set(state.messages.map(({ id }) => id))
    state.messages = [...state.messages, ...more.filter(({ id }) => !known.has(id))]
      .sort((a, b) => Date.parse(a.created_at) - Date.parse(b.created_at) || a.id - b.id)
  }

  /** Answers the page, unless it didn't come. */
  async function load(page: number) {
    // Looking for what is new disturbs nobody who reads.
    state.loading = page > 1 || !state.messages.length
    const answer = await thread.related(Message).page(page).get().catch(() => undefined)
    if (isClosed) return
    state.loading = false
    state.failed = !answer
    if (!answer) return
    add(answer.data)
    nextOlder = Math.max(nextOlder, page + 1)
    state.hasOlder = nextOlder <= answer.meta.last_page
    return answer
  }

  /** After a gap more may be new than one page holds. */
  async function loadNewest() {
    for (let page = 1; ; page++) {
      const answer = await load(page)
      if (!answer) return
      if (!whole || page >= answer.meta.last_page || answer.data.some(({ id }) => whole!.has(id))) break
    }
    whole = new Set(state.messages.map(({ id }) => id))
  }

  /** What was written meanwhile pushes known messages to the next page. */
  async function loadOlder() {
    const { length } = state.messages
    while (!state.loading && state.messages.length === length && await load(nextOlder) && state.hasOlder);
  }

  useChannel<{ message: object }>(() => `thread.${threadId}`, 'MessageSent', ({ message }) => add([new Message(message)]))
  onScopeDispose(onConnectionError(loadNewest))
  // A phone cuts the connection of an application in the background.
  const resumed = onResume(loadNewest)
  onScopeDispose(() => {
    isClosed = true
    resumed.then(stop => stop())
  })

  loadNewest()
  return state
}
