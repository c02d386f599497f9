import { http } from '@/app/http'
import { locale } from '@/app/i18n'
import { isPhone } from '@/app/phone'
import { useClubStore } from '@/store/club'
import type { Step } from '.'

/** Adds the language to all requests, and on phones the club. On the web, each club has its own host name. */
export const requestHeaders: Step = () => {
  http.interceptors.request.use(request => {
    request.headers.set('X-Language', locale.value)
    if (isPhone()) request.headers.set('X-Club', String(useClubStore().id))
    return request
  })
}
