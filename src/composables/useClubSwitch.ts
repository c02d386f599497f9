import { toast } from './toast'
import { discardInput, hasUnsaved, confirmDiscard } from './unsavedInput'
import { closeDialogs } from './useDialog'
import { isPhone } from '@/app/phone'
import { settings } from '@/app/settings'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useClubStore } from '@/store/club'

/** The club that stands for all clubs, where the deployment has one. */
export const portal = () => (settings.portalUrl ? { id: settings.portalClubId, host: new URL(settings.portalUrl).hostname } : undefined)

/** The address of a club's own application; nothing for a host that is not the service's. */
export function clubAddress(host: string) {
  const isClub = /^[a-z0-9.-]+$/i.test(host) && `.${host.toLowerCase()}`.endsWith(`.${settings.serviceDomain}`)
  if (!isClub && host !== portal()?.host) return
  // Clubs are reached like the portal, which on a developer's machine has a port.
  const address = new URL(settings.portalUrl || location.origin)
  address.hostname = host
  return address.origin
}

/**
 * Switches to another club. On the web every club has a host of its own, which opens; a phone build
 * stays on its one host, changes the club there and then shows `page`, if one is given; what was typed for
 * the former club doesn't stay.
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
    // Another choice was made meanwhile.
    if (club.id !== id) return
    if (club.last_update === last_update) {
      club.setId(before)
      fail()
    } else if (page || hasUnsaved()) {
      discardInput()
      // The page may be the one that stands already.
      closeDialogs()
      await router.push(page ?? localePath('/'))
    }
  }
}
