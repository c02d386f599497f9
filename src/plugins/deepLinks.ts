import { firstPage } from '@/app/firstPage'
import { onOpenedLink } from '@/app/phone'
import { settings } from '@/app/settings'
import { router } from '@/router'
import type { Step } from '.'

/** The page that a link to one of the service's hosts names; nothing for a host alone. */
export function linkedPage(url: string) {
  const [, host = '', page] = /^[a-z][\w+.-]*:\/\/([^/?#:]+)(?::\d+)?(.*)$/i.exec(url) ?? []
  return host.endsWith(settings.deepLinkSuffix) ? page : undefined
}

/** A link that opened the phone application leads to its page. */
export const deepLinks: Step = () => {
  onOpenedLink(async url => {
    const page = linkedPage(url)
    if (!page) return
    await firstPage()
    await router.push(page)
  }).catch(() => undefined)
}
