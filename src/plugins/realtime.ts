import { watch } from 'vue'
import { firstPage } from '@/app/firstPage'
import { connect, reconnect } from '@/app/realtime'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'
import type { Step } from '.'

/** Connects once the first page is there, for visitors as well, and afresh whenever somebody else is signed in. */
export const realtime: Step = () => {
  const auth = useAuthStore()
  watch(() => auth.user && auth.user.id, () => {
    useNotificationsStore().leave()
    reconnect()
  }, { flush: 'sync' })
  firstPage().then(connect)
}
