import { firstPageShown } from '@/router/firstPage'
import { onOpenedLink } from '@/app/phone'
import { settings } from '@/app/settings'
import { locale } from '@/app/i18n'
import { router } from '@/router'
import { layoutOf } from '@/router/layouts'
import { inLocale } from '@/router/locale'
import type { Step } from '.'

/** The page that a link to one of the service's hosts names; nothing for a host alone. */
export function linkedPage(url: string) {
  const [, host = '', page] = /^[a-z][\w+.-]*:\/\/([^/?#:]+)(?::\d+)?(.*)$/i.exec(url) ?? []
  return host.endsWith(settings.deepLinkSuffix) ? page : undefined
}

/** The reader keeps the language that is on, whatever the sender's; only pages without the top bar speak the link's. */
export const inReadersLanguage = (page: string) => (layoutOf(router.resolve(page)) === 'noTop' ? page : inLocale(page, locale.value))

/** A link that opened the phone application leads to its page. */
export const deepLinks: Step = () => {
  onOpenedLink(async url => {
    const page = linkedPage(url)
    if (!page) return
    await firstPageShown()
    await router.push(inReadersLanguage(page))
  }).catch(() => undefined)
}
