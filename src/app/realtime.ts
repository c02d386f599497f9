import type Pusher from 'pusher-js'
import { http } from './http'
import { settings } from './settings'

interface Listener {
  event: string
  callback: (payload: never) => void
}

/** The listeners by channel. They can be added before the connection exists, and stay when it is replaced. */
const channels = new Map<string, Set<Listener>>()
const connectionListeners = new Set<() => void>()
let client: Pusher | undefined

/**
 * Calls back with the payload of each such event on the channel. Returns a function that stops listening. Leaves the
 * channel when its last listener stops. Names of private channels begin with "private-".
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

/** Calls back when the connection fails and when it is restored: events may have been missed. Returns a function that stops it. */
export function onConnectionError(callback: () => void) {
  const listener = () => callback()
  connectionListeners.add(listener)
  return () => void connectionListeners.delete(listener)
}

/** The event sent when a channel has been joined, also again after a lost connection. Earlier events were missed. */
export const joined = 'pusher_internal:subscription_succeeded'

const notifyListeners = () => connectionListeners.forEach(listener => listener())

/** Milliseconds before the first retry. */
const retryDelay = 15_000
const longestDelay = 10 * 60_000

/** Refused channels, with the delay in milliseconds before the next attempt. */
const refusals = new Map<string, { delay: number; timer: ReturnType<typeof setTimeout> }>()

/**
 * Joins a refused channel again after a delay, which doubles with each refusal. The client library would give up after
 * one refusal, which a busy back end can cause.
 */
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

/** Opens the page's only connection, also for visitors. The client library restores it whenever it drops. */
export async function connect() {
  const { realtimeHost, realtimePort, realtimeKey } = settings
  const Client = await loadClient()
  client = new Client(realtimeKey, {
    cluster: '',
    wsHost: realtimeHost,
    wsPort: realtimePort,
    wssPort: realtimePort,
    forceTLS: realtimePort === 443 || location.protocol !== 'http:',
    // Other transports would load code from another host.
    enabledTransports: ['ws'],
    enableStats: false,
    channelAuthorization: {
      // `http` sends the token of the user who is signed in at that moment.
      customHandler: ({ socketId, channelName }, respond) => {
        http.post('/broadcasting/auth', { socket_id: socketId, channel_name: channelName }).then(({ data }) => respond(null, data), (error: Error) => {
          respond(error, null)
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
  client.connection.bind('error', notifyListeners)
  let connectedBefore = false
  client.connection.bind('connected', () => {
    if (connectedBefore) notifyListeners()
    connectedBefore = true
  })
  for (const channel of channels.keys()) client.subscribe(channel)
}

/** Connects again, so that private channels are authorised for the current user. */
export function reconnect() {
  client?.disconnect()
  client?.connect()
}
