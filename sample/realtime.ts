/*
 * Keeps the open client connections in memory and sends them events over the Pusher protocol.
 * `connect` registers a client, greets it with its socket id and returns the handlers, which fill
 * and empty its set of channels. `publish` goes through the shared `connections` and reaches those
 * whose set has the channel. Private and presence channels need a signature from
 * `channelSignature` for the same socket id.
 */
import { createHmac, randomInt, timingSafeEqual } from 'node:crypto'
import { toJson } from './engine/json'

/** The same as the client's default `realtimeKey`. The secret signs subscriptions to private channels. */
const key = 'sample-key'
const secret = 'sample-secret'

interface Connection {
  origin: string
  send: (text: string) => void
  channels: Set<string>
}

const connections = new Set<Connection>()

const sendEvent = ({ send, origin }: Connection, event: string, data: unknown, channel?: string) =>
  send(JSON.stringify({ event, channel, data: toJson(data, origin) }))

/** Sends an event to all subscribers of a channel. */
export function publish(channel: string, event: string, payload: unknown = {}) {
  for (const connection of connections) {
    if (connection.channels.has(channel)) sendEvent(connection, event, payload, channel)
  }
}

/**
 * Covers both the socket id and the channel, so a signature made for one connection or channel
 * doesn't fit another.
 */
export const channelSignature = (socketId: string, channel: string) =>
  `${key}:${createHmac('sha256', secret).update(`${socketId}:${channel}`).digest('hex')}`

function isSigned(socketId: string, channel: string, auth: unknown) {
  const [given, expected] = [Buffer.from(String(auth)), Buffer.from(channelSignature(socketId, channel))]
  // `timingSafeEqual` throws for buffers of different lengths, so the lengths are compared first.
  return given.length === expected.length && timingSafeEqual(given, expected)
}

/** Adds a client, which uses the Pusher protocol. Returns the handlers for its messages and for the end of its connection. */
export function connect(send: (text: string) => void, origin: string) {
  const connection: Connection = { origin, send, channels: new Set() }
  const socketId = `${randomInt(1e9)}.${randomInt(1e9)}`
  connections.add(connection)
  sendEvent(connection, 'pusher:connection_established', { socket_id: socketId, activity_timeout: 120 })

  const handlers: Record<string, (data: { channel?: unknown; auth?: unknown }) => void> = {
    'pusher:ping': () => sendEvent(connection, 'pusher:pong', {}),
    'pusher:subscribe': ({ channel, auth }) => {
      const name = String(channel)
      if (/^(private|presence)-/.test(name) && !isSigned(socketId, name, auth)) {
        return sendEvent(connection, 'pusher:subscription_error', { type: 'AuthError', error: 'Wrong signature', status: 401 }, name)
      }
      connection.channels.add(name)
      sendEvent(connection, 'pusher_internal:subscription_succeeded', {}, name)
    },
    'pusher:unsubscribe': ({ channel }) => void connection.channels.delete(String(channel)),
  }

  return {
    receive(text: string) {
      try {
        const { event, data } = JSON.parse(text)
        // `hasOwn` keeps inherited names such as `toString` from being called as handlers. Unknown
        // events are ignored. A missing `data` becomes an empty object because handlers
        // destructure it. An error in a handler is answered like invalid JSON.
        if (Object.hasOwn(handlers, event)) handlers[event]!(data ?? {})
      } catch {
        sendEvent(connection, 'pusher:error', { message: 'No valid message' })
      }
    },
    close: () => void connections.delete(connection),
  }
}
