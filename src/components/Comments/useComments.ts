import { onScopeDispose, shallowReactive, watch } from 'vue'
import { onConnectionError } from '@/app/realtime'
import { screenChanged } from '@/app/taps'
import { useChannel } from '@/composables/useChannel'
import { useRights } from '@/composables/useRights'
import { useSave } from '@/composables/useSave'
import type { BaseModel } from '@/models/BaseModel'
import { Comment } from '@/models/Comment'

export interface CommentPlace {
  /** The record that is commented on. */
  of: BaseModel
  /** Where new comments are announced, and by which event. */
  channel: string
  event: string
}

/** The comments under a record, oldest first; what others write appears by itself. */
export function useComments({ of, channel, event }: CommentPlace) {
  let isClosed = false
  const { user } = useRights()
  const { busy, save } = useSave()
  const state = shallowReactive({ comments: [] as Comment[], loading: true, failed: false })

  // The button that was pressed has moved.
  watch(() => state.comments, screenChanged)

  /** The same comment may come by the list and by the channel. */
  function add(more: Comment[]) {
    const known = new Set(state.comments.map(({ id }) => id))
    const news = more.filter(({ id }) => !known.has(id))
    if (news.length) state.comments = [...state.comments, ...news]
  }

  async function load() {
    const list = await of.related(Comment).all().catch(() => undefined)
    if (isClosed) return
    // What came by the channel meanwhile may be newer than the list.
    const shown = state.comments
    if (list) state.comments = list
    if (list) add(shown.filter(({ id }) => id > (list.at(-1)?.id ?? 0)))
    Object.assign(state, { loading: false, failed: !list && !shown.length })
  }

  /** Others may write meanwhile. */
  const newestOwn = async () => Math.max(0, ...(await of.related(Comment).all()).filter(({ player }) => player.id === user.value?.id).map(({ id }) => id))

  /** Answers whether the comment was posted. */
  const post = (message: string, failed?: string) => save(() => new Comment({ message }).for(of).save(), { failed, next: load, state: newestOwn })

  useChannel<{ comment: object }>(() => channel, event, ({ comment }) => add([new Comment(comment)]))
  onScopeDispose(onConnectionError(load))
  onScopeDispose(() => (isClosed = true))
  load()

  return { state, busy, post, load }
}
