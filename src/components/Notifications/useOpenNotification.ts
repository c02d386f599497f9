import { openOutside } from '@/app/phone'
import { useSave } from '@/composables/useSave'
import { Notification } from '@/models/Notification'
import { pageExists, router } from '@/router'

/** Marks a notification as read and opens its link. It stays in the lists. */
export function useOpenNotification() {
  const { busy, save } = useSave()

  function open({ id, data }: Notification) {
    const link = data.link ?? ''
    const isWebSite = /https?:\/\//.test(link)
    return save(() => {
      // Opens before the request: Safari blocks windows that open after one.
      if (isWebSite) openOutside(new URL(link, location.origin).href)
      return new Notification({ id }).save()
    }, {
      failed: 'Došlo je do greške, pokušajte ponovno',
      next() {
        if (isWebSite) return
        if (/^(mailto|tel):/i.test(link)) return openOutside(link)
        return link && pageExists(link) ? link : void router.push('#')
      },
    })
  }

  return { busy, open }
}
