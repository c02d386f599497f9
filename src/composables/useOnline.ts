import { readonly, ref, watch } from 'vue'

const online = ref(navigator.onLine)
for (const change of ['online', 'offline']) window.addEventListener(change, () => (online.value = navigator.onLine))

/** Whether the device has a network, as reported by the browser. */
export const useOnline = () => readonly(online)

/** Calls `retry` when the network is back. */
export function retryOnline(retry: () => void) {
  watch(online, isBack => isBack && retry(), { flush: 'sync' })
}
