import { watch } from 'vue'
import { listen } from '@/app/realtime'

/** Listens to a realtime channel while the component exists. Follows changes of the channel's name. */
export function useChannel<Payload>(name: () => string | undefined, event: string, callback: (payload: Payload) => void) {
  watch(name, (channel, _, onCleanup) => {
    if (channel) onCleanup(listen(channel, event, callback))
  }, { immediate: true })
}
