/*
 * Times how fast a club's day of courts appears, in a compact and a detailed view, with both the
 * server and the live channel faked in the page. The fake WebSocket must be in place before the
 * connection is made, and it then serves both views. For each view, `measure` mounts the
 * component, answers its request with generated courts, announces a booking and answers again with
 * one more slot taken.
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { dayOf } from '@/app/dates'
import { http } from '@/app/http'
import { connect } from '@/app/realtime'
import { texts } from '@/plugins/texts'
import { router } from '@/router'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useUserPreferenceStore } from '@/store/userPreference'

const face = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="42" height="42"/>'
const person = (id: number) => ({ id, display_name: `Ana Marija Horvat ${id}`, image: face, membership: 'Year' })

const from = `${dayOf()}T10:00:00Z`

/**
 * 20 courts with 32 half-hour slots. Every third slot is booked by two players. `added` books one more slot: "7-1100" is
 * court 7 at 11:00.
 */
function courts(added?: string) {
  const slot = (court: number, time: number) => {
    // Times count hundredths of an hour: 50 is half an hour and 1150 is 11:30. 750 / 50 = 15 is
    // divisible by 3, so 7:30 is booked. 1100 / 50 = 22 isn't, so court 7 is free at 11:00 until
    // `added` gives that slot id 71100. Id 0 marks a free slot.
    const id = (time / 50) % 3 === 0 || added === `${court}-${time}` ? court * 10_000 + time : 0
    return {
      id, time, price: id ? 0 : 12, type: 'players', name: '', category: null, competition: null, created_by: null, is_paid: false,
      payment_invoice: null, from, players: id ? [person(id), person(id + 1)] : [],
      ...(id && { start_time: time, end_time: time + 50 }),
    }
  }
  return Array.from({ length: 20 }, (_, i) => ({
    id: i + 1, name: `Teren ${i + 1}`, reservation_duration: 30, member_reservation: true, surface: { id: 1, title: 'Zemlja', badge: 'clay' },
    parsed_reservations: Object.fromEntries(Array.from({ length: 32 }, (_, n) => [700 + n * 50, slot(i + 1, 700 + n * 50)])),
  }))
}

/** Waits until the page has processed a response, but not for timers or other tasks. */
async function settle() {
  // Each await lets promise callbacks that are already queued run, and timers can't fire in
  // between. The count limits how long a chain of promises can be and still finish here.
  for (let i = 0; i < 200; i++) await undefined
}

/** Replaces the WebSocket with one that only receives the messages passed to `receive`. */
function openChannel() {
  const socket = { readyState: 1, protocol: '', send() {}, close() {}, onopen() {}, onmessage: undefined as ((message: { data: string }) => void) | undefined }
  const receive = (message: object) => socket.onmessage?.({ data: JSON.stringify(message) })
  // A constructor that returns an object makes `new` yield that object, so every connection shares
  // this socket. The timeout leaves the caller time to attach its handlers before the socket
  // opens.
  window.WebSocket = function () {
    setTimeout(() => {
      socket.onopen()
      receive({ event: 'pusher:connection_established', data: { socket_id: '1.1', activity_timeout: 120 } })
    })
    return socket
  } as never
  return receive
}

/** Measures the time from the back end's response until the day is on the screen. */
async function measure(isDetailed: boolean, announceBooking: () => void) {
  const app = createApp((await import('@/components/Court/day/CourtCourtsClub.vue')).default)
  app.use(createPinia())
  await texts(app)
  app.use(router)
  useClubStore().$patch({ id: 1, type: 'classic', hide_personal_data: true })
  useAuthStore().$patch({ user: { id: 6, is_admin: true, club_member: { 1: { type: 'member' } } } as never, loggedIn: true })
  useUserPreferenceStore().setShowDetailedCourtsView({ showDetailedCourtsView: isDetailed, showButtonsInDetailedCourtsView: true })

  let respond: (body: object) => void = () => undefined
  // Each request stores its own resolver, so `respond` answers the latest one. The component must
  // have sent its request by the time `timeToRender` is called, after mounting as well as after
  // the event.
  http.get = (() => new Promise(resolve => (respond = data => resolve({ data })))) as never
  const root = document.body.appendChild(document.createElement('div'))

  async function timeToRender(body: object) {
    const start = performance.now()
    respond(body)
    await settle()
    void document.body.offsetHeight
    return performance.now() - start
  }

  app.mount(root)
  const first = await timeToRender(courts())
  // The page must be idle before the live event.
  await new Promise(done => setTimeout(done, 500))
  announceBooking()
  const afterEvent = await timeToRender(courts('7-1100'))
  // Removes this grid so that its layout doesn't count in the next measurement.
  app.unmount()
  root.remove()
  return [first, afterEvent] as const
}

export default async () => {
  await import('@/styles/index.scss')
  const receive = openChannel()
  await connect()
  // Lets the timer that opens the fake socket fire before anything is measured.
  await new Promise(done => setTimeout(done, 50))
  // The event carries no booking data; the new slot arrives with the next response.
  const announceBooking = () => receive({ event: 'NewReservationCreated', channel: `courts.1.${dayOf()}`, data: {} })
  const compact = await measure(false, announceBooking)
  const columns = await measure(true, announceBooking)
  return {
    '20 courts, compact: rendered': compact[0],
    '20 courts, compact: after a live event': compact[1],
    '20 courts of 32 slots: rendered': columns[0],
    '20 courts of 32 slots: after a live event': columns[1],
  }
}
