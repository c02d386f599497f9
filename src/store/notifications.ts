import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { registerForPush } from '@/app/phone'
import { joined, listen } from '@/app/realtime'
import { isRecent } from '@/rules/time'
import { useAuthStore } from './auth'

const day = 86_400_000
let followed: { user: number; stop: () => void } | undefined
/** The number of notifications that have arrived live. */
let arrived = 0
/** The number of the newest request. Responses to earlier ones are outdated. */
let lastRequest = 0

/** Counts new notifications, and loads the count again when the channel is joined: those sent before were missed. */
function follow(user: number) {
  const { add_notification, init } = useNotificationsStore()
  const channel = `private-App.User.${user}`
  const stops = [listen(channel, 'NotificationCreated', add_notification), listen(channel, joined, init)]
  return { user, stop: () => stops.forEach(stop => stop()) }
}

/** The signed-in user's unread notifications, and whether this device receives them as push messages. */
export const useNotificationsStore = defineStore('notifications', {
  state: () => ({
    /** The number of unread notifications. */
    number: 0,
    granted: false,
    last_register: null as number | null,
  }),

  actions: {
    /** Loads the number of unread notifications, and then counts each new one. */
    async init() {
      const { user } = useAuthStore()
      if (!user) return
      const { id } = user
      if (followed && followed.user !== id) this.leave()
      followed ??= follow(id)
      const request = ++lastRequest
      const arrivedBefore = arrived
      const response = await http.get<number>('v2/notification/number').catch(() => undefined)
      if (!response || request !== lastRequest) return
      this.number = Number(response.data)
      // The response may or may not include notifications that arrived during the request.
      if (arrived !== arrivedBefore) await this.init()
    },

    /** Stops counting for a user who has signed out. The push token is sent again for the next user. */
    leave() {
      followed?.stop()
      followed = undefined
      lastRequest++
      this.number = 0
      this.last_register = null
    },

    add_notification() {
      arrived++
      this.number++
    },

    setGranted() {
      this.granted = true
    },

    setRegister() {
      this.last_register = Date.now()
    },

    /** Called when the phone allows notifications. Sends its push token at most once a day, since it may change. */
    async hasGranted() {
      this.setGranted()
      if (!isRecent(this.last_register, day)) await registerForPush()
    },
  },
})
