import { onScopeDispose, shallowReactive } from 'vue'
import { onConnectionError } from '@/app/realtime'
import { useChannel } from '@/composables/useChannel'
import { useRights } from '@/composables/useRights'
import { useSave } from '@/composables/useSave'
import type { BaseModel } from '@/models/BaseModel'
import { Comment } from '@/models/Comment'

export interface CommentSource {
  /** The record with the comments. */
  of: BaseModel
  /** The channel and the event that deliver new comments. */
  channel: string
  event: string
}

/** Loads the comments on a record, oldest first. Adds new ones as they arrive. */
export function useComments({ of, channel, event }: CommentSource) {
  let isClosed = false
  const { user } = useRights()
  const { busy, save } = useSave()
  const state = shallowReactive({ comments: [] as Comment[], loading: true, failed: false })

  /** Skips known comments: the list and the channel may deliver the same one. */
  function add(more: Comment[]) {
    const known = new Set(state.comments.map(({ id }) => id))
    const newOnes = more.filter(({ id }) => !known.has(id))
    if (newOnes.length) state.comments = [...state.comments, ...newOnes]
  }

  async function load() {
    const list = await of.related(Comment).all().catch(() => undefined)
    if (isClosed) return
    // The channel may have delivered comments that are newer than the list.
    const shown = state.comments
    if (list) state.comments = list
    if (list) add(shown.filter(({ id }) => id > (list.at(-1)?.id ?? 0)))
    Object.assign(state, { loading: false, failed: !list && !shown.length })
  }

  /** The id of the user's newest comment. After a lost response, it shows whether the comment was saved. */
  const newestOwn = async () => Math.max(0, ...(await of.related(Comment).all())
    .filter(({ player }) => player.id === user.value?.id)
    .map(({ id }) => id))

  /** Returns whether the comment was saved. */
  const post = (message: string, failed?: string) =>
    save(() => new Comment({ message }).for(of).save(), { failed, next: load, state: newestOwn })

  useChannel<{ comment: object }>(() => channel, event, ({ comment }) => add([new Comment(comment)]))
  onScopeDispose(onConnectionError(load))
  onScopeDispose(() => (isClosed = true))
  load()

  return { state, busy, post, load }
}
