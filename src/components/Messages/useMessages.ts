import { onScopeDispose, shallowReactive } from 'vue'
import { onResume } from '@/app/phone'
import { onConnectionError } from '@/app/realtime'
import { useChannel } from '@/composables/useChannel'
import { Message } from '@/models/Message'
import { MessageThread } from '@/models/MessageThread'

/** Milliseconds before an update is repeated after a failure. */
const retryDelay = 5000

/** The messages of a thread, the oldest first. Loads the newest page at once and older ones on demand, and adds new messages live. */
export function useMessages(threadId: number) {
  const thread = new MessageThread({ id: threadId })
  let nextOlder = 1
  let isClosed = false
  /**
   * Ids of the messages after the last complete load. Live messages aren't added: after a lost connection, some before
   * them may be missing.
   */
  let gapless: Set<number> | undefined
  let isUpdating = false
  /** A new message was announced during the update. */
  let isOutdated = false

  const state = shallowReactive({ messages: [] as Message[], loading: false, failed: false, hasOlder: false, add, loadNewest, loadOlder })

  /** Skips messages that are already there: one may come with a page and as a live event. */
  function add(more: Message[]) {
    const known = new Set(state.messages.map(({ id }) => id))
    state.messages = [...state.messages, ...more.filter(({ id }) => !known.has(id))]
      .sort((a, b) => Date.parse(a.created_at) - Date.parse(b.created_at) || a.id - b.id)
  }

  /** Returns the page, or undefined if the request failed. */
  async function load(page: number) {
    // Checks for new messages without a loading state.
    const showsLoading = page > 1 || !gapless
    if (showsLoading) state.loading = true
    const response = await thread.related(Message).page(page).get().catch(() => undefined)
    if (isClosed) return
    if (showsLoading) state.loading = false
    state.failed = !response
    if (!response) return
    add(response.data)
    // Not for a page that loads again: new messages may only have moved known ones to a new last page.
    if (page >= nextOlder) {
      nextOlder = page + 1
      state.hasOlder = page < response.meta.last_page
    }
    return response
  }

  /** Loads pages until one overlaps the known messages: after a gap, there may be more new messages than one page has. */
  async function loadNewest() {
    for (let page = 1; ; page++) {
      const response = await load(page)
      if (!response) return
      if (!gapless || page >= response.meta.last_page || response.data.some(({ id }) => gapless!.has(id))) break
    }
    gapless = new Set(state.messages.map(({ id }) => id))
  }

  /** Loads pages until one has older messages: new messages have moved known ones to the next page. */
  async function loadOlder() {
    const { length } = state.messages
    while (!state.loading && state.messages.length === length && await load(nextOlder) && state.hasOlder);
  }

  /** Loads a message that an event has announced. Several events during a request cause only one more request. */
  async function update() {
    if (isClosed) return
    isOutdated = true
    if (isUpdating) return
    isUpdating = true
    while (isOutdated) {
      isOutdated = false
      await loadNewest()
    }
    isUpdating = false
    // The failure is shown above the loaded messages, where the user may not see it.
    if (state.failed && gapless) setTimeout(update, retryDelay)
  }

  // Anyone can join the channel, so the back end may leave out the message.
  useChannel<{ message?: object }>(() => `thread.${threadId}`, 'MessageSent', ({ message }) => (message ? add([new Message(message)]) : update()))
  onScopeDispose(onConnectionError(loadNewest))
  // Phones close the connection while the application is in the background.
  const resumed = onResume(loadNewest)
  onScopeDispose(() => {
    isClosed = true
    resumed.then(stop => stop())
  })

  loadNewest()
  return state
}
