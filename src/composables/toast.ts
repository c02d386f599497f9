import { shallowReactive } from 'vue'
import { t, type Params } from '@/app/i18n'

type Kind = 'success' | 'info' | 'danger'

export interface Toast {
  id: number
  kind: Kind
  text: string
  onTap?: () => void
  end?: ReturnType<typeof setTimeout>
}

export const toasts = shallowReactive<Toast[]>([])

let lastId = 0

function show(kind: Kind, text: string, duration: number, onTap?: () => void) {
  const shown = toasts.find(toast => toast.kind === kind && toast.text === text)
  const toast: Toast = shown ?? { id: ++lastId, kind, text, onTap }
  if (!shown) toasts.push(toast)
  clearTimeout(toast.end)
  // setTimeout treats Infinity as 0. Such a toast stays until it is dismissed.
  if (duration < Infinity) toast.end = setTimeout(() => dismiss(toast), duration)
  return toast
}

export function dismiss(toast: Toast) {
  const index = toasts.indexOf(toast)
  if (index >= 0) toasts.splice(index, 1)
}

/**
 * Shows short messages over the page. The same message again doesn't appear twice, but stays longer. Message keys are
 * translated, other texts are shown unchanged. Durations are milliseconds.
 */
export const toast = {
  success: (key: string, params?: Params | null, duration = 3000) => show('success', t(key, params), duration),
  info: (key: string, params?: Params | null, duration = 3500) => show('info', t(key, params), duration),
  danger: (key: string, params?: Params | null, onTap?: () => void) => show('danger', t(key, params), onTap ? 15_000 : 5000, onTap),
}
