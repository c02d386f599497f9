/*
 * Serves conversations and their messages. A thread is opened for the sender and the chosen
 * recipients, and messages reach it through the thread's own create and update or through the
 * message route. These ways all end in one function that stores the message, moves the thread's
 * time forward, signals the realtime channel and notifies the members. Access to messages follows
 * from access to their thread.
 */
import { moment } from '../clock'
import { fail, failOnErrors, idsOf, resource, routes, show, signedInUsers, text, type Body, type Call } from '../engine'
import { notify } from '../notify'
import { ageRangeOf, person } from '../people'
import { storePicture } from '../pictures'
import { publish } from '../realtime'
import { openThread } from '../threads'
import { displayName, teams, users } from '../tables/accounts'
import { messages, threads, type MessageRow, type ThreadRow } from '../tables/threads'
import { selectMembers } from './users'

const isMemberOf = (thread: ThreadRow, call: Call) => thread.members.some(id => call.isMe(id))
/**
 * Administrators get in without being members, but only where the thread belongs to a club; a
 * thread without a club is open to its members alone.
 */
const isOpenTo = (thread: ThreadRow, call: Call) =>
  isMemberOf(thread, call) || (Boolean(thread.club_id) && call.isAdministrator(thread.club_id!))
const messagesIn = (thread: ThreadRow) => messages.where(message => message.thread_id === thread.id)

const showMessage = ({ id, user_id, message, multimedia_type, multimedia, created_at }: MessageRow) =>
  ({ id, player: person(user_id), message, multimedia_type, multimedia, created_at })

/**
 * Returns a list of one or none, so that flatMap in the thread's view drops members whose user no
 * longer exists.
 */
function showMember(userId: number) {
  const user = users.get(userId)
  return user ? [{ ...person(userId), name: displayName(user), range: ageRangeOf(user), rating: teams.get(userId)?.rating ?? 0 }] : []
}

/** The content of a new message: text, a picture with an optional caption, or proposed court times. */
function contentOf({ message, type, multimedia }: Body): Pick<MessageRow, 'message' | 'multimedia_type' | 'multimedia'> {
  // Court times arrive as a list in message. Anything else becomes an empty list, which isEmpty
  // then treats as no message.
  if (type === 'terms') return { message: Array.isArray(message) ? message : [], multimedia_type: 'terms', multimedia: '' }
  const caption = typeof message === 'string' ? message : ''
  const picture = type === 'image' && multimedia ? storePicture(multimedia) : null
  // The type depends on whether there is a stored picture, not on what the request claims: without
  // one, a message of type image is kept as plain text.
  return { message: caption, multimedia_type: picture ? 'image' : '', multimedia: picture ?? '' }
}

/**
 * The length test works for both forms of message, the text and the list of court times. A picture
 * without a caption is not empty.
 */
const isEmpty = ({ message, multimedia }: Pick<MessageRow, 'message' | 'multimedia'>) => !(message as string | unknown[]).length && !multimedia

/**
 * Text is cut to its first 200 characters. An empty text falls through to the word for a picture,
 * since post refuses messages that have neither.
 */
const summary = ({ message, multimedia_type }: MessageRow) =>
  multimedia_type === 'terms'
    ? { hr: 'Predlaže termine', en: 'Proposes court times' }
    : String(message).slice(0, 200) || { hr: 'Slika', en: 'Picture' }

/**
 * Callers must have checked access to the thread, because nothing here does. The empty check comes
 * before the row is added, so a refused message leaves no trace.
 */
function post(thread: ThreadRow, call: Call): MessageRow {
  const content = contentOf(call.body)
  if (isEmpty(content)) failOnErrors({ message: [{ hr: 'Poruka je prazna.', en: 'The message is empty.' }] })
  const message = messages.add({ ...content, thread_id: thread.id, user_id: call.me.id, created_at: moment() })
  // Uses the message's own time, so the thread and its newest message agree, and the default order
  // by updated_at moves the thread up.
  thread.updated_at = message.created_at
  // Without the message: anyone can join the channel.
  publish(`thread.${thread.id}`, 'MessageSent')
  notify('NewMessage', thread.members, { message: summary(message), link: `/messages/${thread.id}`, from: call.me.id })
  return message
}

/** The users in the request, and for administrators also those who match the filter. An empty filter matches no users. */
function recipients(call: Call) {
  const filter = call.body.filter as Body | null | undefined
  if (!filter || !Object.keys(filter).length) return idsOf(call.body.players).map(id => users.need(id).id)
  if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
  // Users from both sources are joined without removing duplicates. The plain list above is
  // checked user by user with need, this one is passed on as it is.
  return [...idsOf(call.body.players), ...selectMembers(filter, call).map(user => user.id)]
}

resource<ThreadRow>({
  paths: ['thread'],
  table: threads,
  show(thread) {
    const last = messagesIn(thread).at(-1)
    return {
      id: thread.id,
      players: thread.members.flatMap(showMember),
      title: thread.title,
      lastMessage: last ? showMessage(last) : null,
      updated_at: thread.updated_at,
    }
  },
  // Conversations of competitions are listed only after their first message.
  rows: call => threads.where(thread => isMemberOf(thread, call) && (!thread.club_id || messagesIn(thread).length > 0)),
  readers: isOpenTo,
  filter: {
    // Matches threads with exactly these members in whichever order: "3,5" fits members [5, 3] but
    // not [3, 5, 8]. The sender's ID has to be in the value too, as create puts it among the
    // members.
    players_exact: value => {
      const ids = new Set(value.split(',').map(Number))
      return ({ members }) => members.length === ids.size && members.every(id => ids.has(id))
    },
  },
  order: '-updated_at,-id',
  may: { create: signedInUsers, update: isOpenTo },
  fields: { title: text },
  defaults: () => ({ title: '', members: [], updated_at: moment() }),
  // The row comes from openThread, so save is not used. A first message is optional: without
  // content the thread is returned with nothing posted.
  create(_save, call) {
    const others = recipients(call)
    if (!others.length) failOnErrors({ players: [{ hr: 'Nitko nije odabran.', en: 'Nobody is chosen.' }] })
    const thread = openThread(text(call.body, 'title', '') ?? '', [call.me.id, ...others])
    if (!isEmpty(contentOf(call.body))) post(thread, call)
    return thread
  },
  // The fields are saved first, then any content in the same request is posted as a new message,
  // so a change of title alone notifies nobody.
  update(thread, save, call) {
    save()
    if (!isEmpty(contentOf(call.body))) post(thread, call)
  },
})

/**
 * Gives the thread named in the path, or fails with 403. Both listing and posting messages go
 * through it, which is what lets post skip the check.
 */
const threadOf = (call: Call) => {
  const thread = threads.need(call.id('thread_id'))
  return isOpenTo(thread, call) ? thread : fail(403, { hr: 'Ne sudjelujete u ovom razgovoru.', en: 'You are not in this conversation.' })
}

const messageResource = resource<MessageRow>({
  paths: ['thread/:thread_id/message'],
  table: messages,
  show: showMessage,
  rows: call => messagesIn(threadOf(call)),
  readers: (message, call) => isOpenTo(threads.need(message.thread_id), call),
})

routes({ 'POST v2/thread/:thread_id/message': call => show(messageResource, post(threadOf(call), call), call) })
