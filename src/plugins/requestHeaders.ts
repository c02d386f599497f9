import { http } from '@/app/http'
import { locale } from '@/app/i18n'
import { isPhone } from '@/app/phone'
import { useClubStore } from '@/store/club'
import type { Step } from '.'

/** On the web the host name tells the club; phone builds run on one host for all clubs and name it. */
export const requestHeaders: Step = () => {
  http.interceptors.request.use(request => {
    request.headers.set('X-Language', locale.value)
    if (isPhone()) request.headers.set('X-Club', String(useClubStore().id))
    return request
  })
}
