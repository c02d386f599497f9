import { openOutside } from '@/app/phone'
import { useSave } from '@/composables/useSave'
import { Notification } from '@/models/Notification'
import { pageExists, router } from '@/router'

/** Marks a notification as read and opens its link. It stays in the lists. */
export function useOpenNotification() {
  const { busy, save } = useSave()

  const open = ({ id, data }: Notification) => save(() => new Notification({ id }).save(), {
    failed: 'Došlo je do greške, pokušajte ponovno',
    next() {
      const link = data.link ?? ''
      if (/^(mailto|tel):/i.test(link)) return openOutside(link)
      if (/https?:\/\//.test(link)) return openOutside(new URL(link, location.origin).href)
      return link && pageExists(link) ? link : void router.push('#')
    },
  })

  return { busy, open }
}
