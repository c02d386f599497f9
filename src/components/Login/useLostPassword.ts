import { http } from '@/app/http'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'

/** Mails the user a link with which they can set a new password. */
export function useLostPassword() {
  const { busy, save } = useSave()
  // Without the token: if it has expired, the request would wait until the user has signed in.
  const requestLink = (email: string) => save(() => http.post('/v2/login/reset', { email }, { headers: { Authorization: null } }), {
    failed: 'Dogodila se greška pri slanju poruke',
    next: () => void toast.info('Email s poveznicom'),
  })
  return { busy, requestLink }
}
