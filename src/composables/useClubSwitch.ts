import { toast } from './toast'
import { discardInput, hasUnsaved, confirmDiscard } from './unsavedInput'
import { closeDialogs } from './useDialog'
import { isPhone } from '@/app/phone'
import { settings } from '@/app/settings'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useClubStore } from '@/store/club'

/** The club that represents the whole service; undefined if the deployment has none. */
export const portal = () => (settings.portalUrl ? { id: settings.portalClubId, host: new URL(settings.portalUrl).hostname } : undefined)

/** The address of a club's application; undefined for hosts outside the service. */
export function clubAddress(host: string) {
  const isClub = /^[a-z0-9.-]+$/i.test(host) && `.${host.toLowerCase()}`.endsWith(`.${settings.serviceDomain}`)
  if (!isClub && host !== portal()?.host) return
  // Clubs have the portal's protocol and, on a developer's machine, its port.
  const address = new URL(settings.portalUrl || location.origin)
  address.hostname = host
  return address.origin
}

/**
 * Switches to another club. On the web, opens the club's own host. The phone application has one host for all clubs: it
 * loads the other club and opens `page`, if given. Asks before unsaved input is lost.
 */
export function useClubSwitch() {
  const club = useClubStore()
  const fail = () => toast.danger('Došlo je do greške. Pokušajte ponovno.')

  return async function switchClub({ id, host }: { id: number; host: string }, page?: string) {
    if (!await confirmDiscard()) return
    if (!isPhone()) {
      const address = clubAddress(host)
      if (!address) return fail()
      discardInput()
      return location.assign(address)
    }
    const { id: before, last_update } = club
    club.setId(id)
    await club.init_club({ force: true })
    // The user has chosen yet another club.
    if (club.id !== id) return
    if (club.last_update === last_update) {
      club.setId(before)
      fail()
    } else if (page || hasUnsaved()) {
      discardInput()
      // If `page` is already open, the router changes nothing, and dialogs would stay open.
      closeDialogs()
      await router.push(page ?? localePath('/'))
    }
  }
}
