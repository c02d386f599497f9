/*
 * Checks channel listeners, reconnection, refused channels and the count of unread notifications
 * against a mocked channel server. The first test opens the connection, and the later ones use the
 * same client, handlers and options, so they depend on it and on their order. Events enter through
 * the handlers that `connect` has bound, and `server.joined` shows which channels the client is
 * in. Tests must therefore leave their channels, or the next ones find them there.
 */
import { createPinia, setActivePinia } from 'pinia'
import { effectScope, nextTick, ref } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { http } from './http'
import { connect, joined, listen, onConnectionError, reconnect } from './realtime'
import { useChannel } from '@/composables/useChannel'
import type { SignedInUser } from '@/models/User'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'

interface Options {
  /**
   * The tests call this handler themselves, as the client library does before it joins a private
   * channel.
   */
  channelAuthorization: { customHandler: (request: object, respond: (error: unknown, data: unknown) => void) => void }
}

/** A mocked channel server. */
const server = vi.hoisted(() => ({
  joined: new Set<string>(),
  handlers: new Map<string, (value?: unknown) => void>(),
  options: {} as unknown,
  connections: 0,
}))

// Vitest moves this call above the imports, which is why `server` has to come from `vi.hoisted`.
// The mock also applies to the dynamic import in `connect`.
vi.mock('pusher-js', () => ({
  default: class {
    constructor(_key: string, options: unknown) {
      server.options = options
      // Counts new clients and calls of `connect` together.
      server.connections++
    }

    /**
     * Keeps one handler per event, which is enough as long as only one client is created.
     */
    connection = { bind: (event: string, handler: () => void) => server.handlers.set(event, handler) }
    subscribe = (channel: string) => server.joined.add(channel)
    unsubscribe = (channel: string) => server.joined.delete(channel)
    connect = () => server.connections++
    disconnect = () => undefined
  },
}))

/**
 * Works only after `connect`, which binds the "message" handler.
 */
const receive = (channel: string, event: string, data?: unknown) => server.handlers.get('message')!({ channel, event, data })

it('listeners added before the connection opens receive events, unless they were removed', async () => {
  const heard = vi.fn()
  const stop = listen('live.3', 'LiveResultUpdated', heard)
  // Stops at once, before there is a client. The channel is then no longer in the list that
  // `connect` joins.
  listen('live.4', 'LiveResultUpdated', heard)()
  await connect()
  expect([...server.joined]).toEqual(['live.3'])
  receive('live.3', 'LiveResultUpdated', { game: 1 })
  // This event has the right channel but another name, and the next one has a channel without
  // listeners. Neither may reach the callback.
  receive('live.3', 'Other')
  receive('live.4', 'LiveResultUpdated')
  expect(heard.mock.calls).toEqual([[{ game: 1 }]])
  stop()
  expect(server.joined.size).toBe(0)
})

it('leaves a channel when its last listener stops', () => {
  const stops = [listen('thread.1', 'MessageSent', vi.fn()), listen('thread.1', 'MessageSent', vi.fn())]
  stops[0]!()
  // Stopping twice must not count for the other listener, which still needs the channel.
  stops[0]!()
  expect([...server.joined]).toEqual(['thread.1'])
  stops[1]!()
  expect(server.joined.size).toBe(0)
})

it('a component follows changes of its channel’s name, and leaves the channel when it closes', async () => {
  const name = ref<string | undefined>('courts.1.2024-05-01')
  const scope = effectScope()
  scope.run(() => useChannel(() => name.value, 'NewReservationCreated', vi.fn()))
  name.value = 'courts.1.2024-05-02'
  // Gives Vue time to react to the new name before the channels are compared.
  await nextTick()
  expect([...server.joined]).toEqual(['courts.1.2024-05-02'])
  // Without a name, the component listens to no channel, but a later name makes it join again.
  name.value = undefined
  await nextTick()
  expect(server.joined.size).toBe(0)
  name.value = 'courts.2.2024-05-02'
  await nextTick()
  scope.stop()
  expect(server.joined.size).toBe(0)
})

it('pages are notified when the connection fails and when it is restored, but not of the first connection', () => {
  const gap = vi.fn()
  const stop = onConnectionError(gap)
  // The mock never reports a connection by itself, so this is the first "connected" event, which
  // only marks that later ones are reconnections.
  server.handlers.get('connected')!()
  expect(gap).not.toHaveBeenCalled()
  server.handlers.get('error')!()
  server.handlers.get('connected')!()
  // One call is for the error, the other for the restored connection.
  expect(gap).toHaveBeenCalledTimes(2)
  stop()
  server.handlers.get('error')!()
  expect(gap).toHaveBeenCalledTimes(2)
})

it('private channels are authorised for the user who is signed in at that moment', async () => {
  const post = vi.spyOn(http, 'post').mockResolvedValue({ data: { auth: 'signed' } })
  const before = server.connections
  reconnect()
  // The same client connects again, so the options it was created with stay valid. The token can't
  // be among them: the handler sends a request through `http` each time.
  expect(server.connections).toBe(before + 1)
  const response = await new Promise(done => (server.options as Options).channelAuthorization.customHandler(
    { socketId: '1.2', channelName: 'private-App.User.7' }, (_, data) => done(data)))
  expect(response).toEqual({ auth: 'signed' })
  expect(post).toHaveBeenCalledWith('/broadcasting/auth', { socket_id: '1.2', channel_name: 'private-App.User.7' })
})

it('a refused channel is joined again after growing delays, without reloading pages', async () => {
  vi.useFakeTimers()
  vi.spyOn(http, 'post').mockRejectedValue(new Error('busy'))
  const channel = 'private-App.User.7'
  const gap = vi.fn()
  const stops = [listen(channel, 'NotificationCreated', vi.fn()), onConnectionError(gap)]
  /** Refuses the channel; returns the seconds until the next attempt. */
  async function refuse() {
    // The handler reports the error and then sets the timer without a pause between them, so the
    // timer exists when this wait ends.
    await new Promise(done => (server.options as Options).channelAuthorization.customHandler({ socketId: '1.2', channelName: channel }, done))
    // Listening has already joined the channel. Only after clearing does its presence prove a new
    // attempt.
    server.joined.clear()
    const before = Date.now()
    // Also moves the mocked clock forward to the timer, so the difference in time is the delay.
    vi.runAllTimers()
    return server.joined.has(channel) && (Date.now() - before) / 1000
  }
  // The first delay is 15 seconds, and each further refusal doubles it.
  expect([await refuse(), await refuse(), await refuse()]).toEqual([15, 30, 60])
  // A successful join forgets the refusals, so the next delay is 15 seconds again, not 120.
  receive(channel, joined)
  expect(await refuse()).toBe(15)
  expect(gap).not.toHaveBeenCalled()
  stops.forEach(stop => stop())
  // Nobody listens any more, so no timer is set and the channel stays absent.
  expect(await refuse()).toBe(false)
  vi.useRealTimers()
})

describe('unread notifications', () => {
  const signInAs = (id: number) => useAuthStore().$patch({ user: { id } as SignedInUser, loggedIn: true })
  const notify = (user: number) => receive(`private-App.User.${user}`, 'NotificationCreated', {})

  beforeEach(() => {
    // A new Pinia resets the stores but not the channels, which belong to the module. Vitest runs
    // the returned function after each test.
    setActivePinia(createPinia())
    return () => useNotificationsStore().leave()
  })

  it('are counted once, even if the top bar mounts several times', async () => {
    const get = vi.spyOn(http, 'get').mockResolvedValue({ data: 7 })
    const store = useNotificationsStore()
    // Nobody is signed in yet, so there is nothing to count.
    await store.init()
    expect(get).not.toHaveBeenCalled()
    signInAs(1)
    await store.init()
    await store.init()
    notify(1)
    notify(1)
    // 7 from the back end and one for each event. A second listener from the repeated `init` would
    // make it 11.
    expect(store.number).toBe(9)
    get.mockRejectedValue(new Error('offline'))
    await store.init()
    // A failed request neither rejects nor changes the number.
    expect(store.number).toBe(9)
  })

  it('are loaded again if a new one arrives during the request', async () => {
    const store = useNotificationsStore()
    signInAs(1)
    let count: (response: object) => void = () => undefined
    // The first request stays open until the test calls `count`. Later ones answer 6 at once.
    vi.spyOn(http, 'get').mockReturnValueOnce(new Promise(done => (count = done))).mockResolvedValue({ data: 6 })
    const counted = store.init()
    notify(1)
    // The 5 may have been counted before the event, so the store can't tell whether to add one. It
    // asks again and gets 6.
    count({ data: 5 })
    await counted
    expect(store.number).toBe(6)
  })

  it('include those sent before the channel was joined, whichever response comes first', async () => {
    const store = useNotificationsStore()
    signInAs(1)
    let count: (response: object) => void = () => undefined
    vi.spyOn(http, 'get').mockReturnValueOnce(new Promise(done => (count = done))).mockResolvedValue({ data: 6 })
    const counted = store.init()
    // Joining causes a second request, which overtakes the first. The older answer, 5, must not
    // replace 6 when it arrives.
    receive('private-App.User.1', joined)
    await vi.waitFor(() => expect(store.number).toBe(6))
    count({ data: 5 })
    await counted
    expect(store.number).toBe(6)
  })

  it('are the new user’s after another sign-in, even if a request for the previous user was pending', async () => {
    const store = useNotificationsStore()
    signInAs(1)
    let late: (response: object) => void = () => undefined
    vi.spyOn(http, 'get').mockReturnValueOnce(new Promise(done => (late = done))).mockResolvedValue({ data: 2 })
    const first = store.init()
    signInAs(2)
    await store.init()
    // The answer for user 1 arrives when user 2 is already signed in, and must be dropped.
    late({ data: 50 })
    await first
    notify(1)
    notify(2)
    // User 2 starts with 2, and only their own event counts, which makes 3.
    expect(store.number).toBe(3)
    expect([...server.joined]).toEqual(['private-App.User.2'])
  })
})
