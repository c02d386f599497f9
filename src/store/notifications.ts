import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { registerForPush } from '@/app/phone'
import { listen } from '@/app/realtime'
import { isRecent } from '@/rules/time'
import { useAuthStore } from './auth'

const day = 86_400_000
let followed: { user: number; stop: () => void } | undefined
/** How many have come by the channel. */
let heard = 0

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
      followed ??= { user: id, stop: listen(`private-App.User.${id}`, 'NotificationCreated', this.add_notification) }
      const before = heard
      const answer = await http.get<number>('v2/notification/number').catch(() => undefined)
      if (!answer || followed?.user !== id) return
      this.number = Number(answer.data)
      // Nobody knows whether the answer counts what came meanwhile.
      if (heard !== before) await this.init()
    },

    /** Forgets the user who signed out; the next one's device token has to be sent again. */
    leave() {
      followed?.stop()
      followed = undefined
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
