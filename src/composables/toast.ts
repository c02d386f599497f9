import { shallowReactive } from 'vue'
import { t, type Params } from '@/app/i18n'

type Kind = 'success' | 'info' | 'danger'

export interface Toast {
  id: number
  kind: Kind
  text: string
  /** What a press does beyond closing it. */
  act?: () => void
  end?: ReturnType<typeof setTimeout>
}

export const toasts = shallowReactive<Toast[]>([])

let lastId = 0

function show(kind: Kind, text: string, duration: number, act?: () => void) {
  const shown = toasts.find(toast => toast.kind === kind && toast.text === text)
  const toast: Toast = shown ?? { id: ++lastId, kind, text, act }
  if (!shown) toasts.push(toast)
  clearTimeout(toast.end)
  // No timer can wait for ever: such a notice stays until it is dismissed.
  if (duration < Infinity) toast.end = setTimeout(() => dismiss(toast), duration)
  return toast
}

export function dismiss(toast: Toast) {
  const place = toasts.indexOf(toast)
  if (place >= 0) toasts.splice(place, 1)
}

/** Short notices over the page, each once: said again, it stays longer. A text that is a message key shows in the page's language, any other as it is. */
export const toast = {
  success: (key: string, params?: Params | null, duration = 3000) => show('success', t(key, params), duration),
  info: (key: string, params?: Params | null, duration = 3500) => show('info', t(key, params), duration),
  danger: (key: string, params?: Params | null, act?: () => void) => show('danger', t(key, params), act ? 15_000 : 5000, act),
}
