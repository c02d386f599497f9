import { openOutside } from '@/app/phone'
import { Notification } from '@/models/Notification'
import { pageExists, router } from '@/router'
import { localePath } from '@/router/locale'

/** Marks a notification read and goes to what it is about. The lists that show it keep their rows. */
export async function openNotification({ id, data }: Notification) {
  await new Notification({ id }).save()
  const link = data.link ?? ''
  if (/https?:\/\//.test(link)) await openOutside(new URL(link, location.origin).href)
  else await router.push(link && pageExists(link) ? localePath(link) : '#')
}
