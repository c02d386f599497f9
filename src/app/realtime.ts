import type Pusher from 'pusher-js'
import { http } from './http'
import { settings } from './settings'

interface Listener {
  event: string
  callback: (payload: never) => void
}

/** Who listens to what. It holds before the connection exists and through every change of it. */
const channels = new Map<string, Set<Listener>>()
const gapListeners = new Set<() => void>()
let client: Pusher | undefined

/**
 * Calls back with the payload of each event of that name on the channel; answers how to stop. The
 * channel is left with its last listener. Private channels carry "private-" in front of their name.
 */
export function listen<Payload>(channel: string, event: string, callback: (payload: Payload) => void) {
  const listener: Listener = { event, callback }
  const listeners = channels.get(channel) ?? new Set()
  channels.set(channel, listeners.add(listener))
  client?.subscribe(channel)
  return () => {
    if (!listeners.delete(listener) || listeners.size) return
    channels.delete(channel)
    clearTimeout(refusals.get(channel)?.timer)
    refusals.delete(channel)
    client?.unsubscribe(channel)
  }
}

/** Calls back when the connection fails, and when it is back after a gap in which events were missed; answers how to stop. */
export function onConnectionError(callback: () => void) {
  const listener = () => callback()
  gapListeners.add(listener)
  return () => void gapListeners.delete(listener)
}

/** The event with which every channel begins, and begins again after a lost connection: what came before it was missed. */
export const joined = 'pusher_internal:subscription_succeeded'

const reportGap = () => gapListeners.forEach(listener => listener())

/** Milliseconds before a first retry. */
const retryDelay = 15_000
const longestDelay = 10 * 60_000

/** Refused channels, with the delay in milliseconds before the next attempt. */
const refusals = new Map<string, { delay: number; timer: ReturnType<typeof setTimeout> }>()

/** The client library gives up a channel after one refusal, which a busy back end can cause. The delay doubles with each refusal. */
function rejoinLater(channel: string) {
  if (!channels.has(channel)) return
  const refused = refusals.get(channel)
  clearTimeout(refused?.timer)
  const delay = refused ? Math.min(2 * refused.delay, longestDelay) : retryDelay
  refusals.set(channel, { delay, timer: setTimeout(() => client?.subscribe(channel), delay) })
}

async function loadClient(): Promise<typeof Pusher> {
  try {
    return (await import('pusher-js')).default
  } catch {
    await new Promise(done => setTimeout(done, retryDelay))
    return loadClient()
  }
}

/** Opens the one connection of this page. It stays open for visitors too, and is restored however often it drops. */
export async function connect() {
  const { realtimeHost, realtimePort, realtimeKey } = settings
  const Client = await loadClient()
  client = new Client(realtimeKey, {
    cluster: '',
    wsHost: realtimeHost,
    wsPort: realtimePort,
    wssPort: realtimePort,
    forceTLS: realtimePort === 443 || location.protocol !== 'http:',
    // The others are of no use here, and would fetch code from a foreign host.
    enabledTransports: ['ws'],
    enableStats: false,
    channelAuthorization: {
      // Our own client carries the token of whoever is signed in at that moment.
      customHandler: ({ socketId, channelName }, answer) => {
        http.post('/broadcasting/auth', { socket_id: socketId, channel_name: channelName }).then(({ data }) => answer(null, data), (error: Error) => {
          answer(error, null)
          rejoinLater(channelName)
        })
      },
    },
  })
  client.connection.bind('message', ({ channel, event, data }: { channel?: string; event: string; data: never }) => {
    if (channel && event === joined) refusals.delete(channel)
    for (const listener of [...channels.get(channel ?? '') ?? []]) {
      if (listener.event === event) listener.callback(data)
    }
  })
  client.connection.bind('error', reportGap)
  let connectedBefore = false
  client.connection.bind('connected', () => {
    if (connectedBefore) reportGap()
    connectedBefore = true
  })
  for (const channel of channels.keys()) client.subscribe(channel)
}

/** A fresh connection, whose private channels are authorised for the user who is signed in now. */
export function reconnect() {
  client?.disconnect()
  client?.connect()
}
