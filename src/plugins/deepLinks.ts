import { firstPageShown } from '@/router/firstPage'
import { onOpenedLink } from '@/app/phone'
import { settings } from '@/app/settings'
import { locale } from '@/app/i18n'
import { router } from '@/router'
import { layoutOf } from '@/router/layouts'
import { inLocale } from '@/router/locale'
import type { Step } from '.'

/** The page in a link to one of the service's hosts: empty for a host alone, undefined for other hosts. */
export function linkedPage(url: string) {
  const [, host = '', page] = /^[a-z][\w+.-]*:\/\/([^/?#:]+)(?::\d+)?(.*)$/i.exec(url) ?? []
  return host.endsWith(settings.deepLinkSuffix) ? page : undefined
}

/** Changes the address of a link to the current language. Pages without the top bar keep the link's language. */
export const inCurrentLanguage = (page: string) => (layoutOf(router.resolve(page)) === 'noTop' ? page : inLocale(page, locale.value))

/** Opens the page of a link that has opened the phone application. */
export const deepLinks: Step = () => {
  onOpenedLink(async url => {
    const page = linkedPage(url)
    if (!page) return
    await firstPageShown()
    await router.push(inCurrentLanguage(page))
  }).catch(() => undefined)
}
