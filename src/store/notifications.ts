import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { registerForPush } from '@/app/phone'
import { joined, listen } from '@/app/realtime'
import { isRecent } from '@/rules/time'
import { useAuthStore } from './auth'

const day = 86_400_000
let followed: { user: number; stop: () => void } | undefined
/** How many have come by the channel. */
let heard = 0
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
    /** How many are unread. */
    number: 0,
    granted: false,
    last_register: null as number | null,
  }),

  actions: {
    /** Takes the unread count from the back end, and counts on from there with each new notification. */
    async init() {
      const { user } = useAuthStore()
      if (!user) return
      const { id } = user
      if (followed && followed.user !== id) this.leave()
      followed ??= follow(id)
      const request = ++lastRequest
      const before = heard
      const answer = await http.get<number>('v2/notification/number').catch(() => undefined)
      if (!answer || request !== lastRequest) return
      this.number = Number(answer.data)
      // Nobody knows whether the answer counts what came meanwhile.
      if (heard !== before) await this.init()
    },

    /** Forgets the user who signed out; the next one's device token has to be sent again. */
    leave() {
      followed?.stop()
      followed = undefined
      lastRequest++
      this.number = 0
      this.last_register = null
    },

    add_notification() {
      heard++
      this.number++
    },

    setGranted() {
      this.granted = true
    },

    setRegister() {
      this.last_register = Date.now()
    },

    /** The phone lets notifications through: its token is sent again once a day, since it may change. */
    async hasGranted() {
      this.setGranted()
      if (!isRecent(this.last_register, day)) await registerForPush()
    },
  },
})
