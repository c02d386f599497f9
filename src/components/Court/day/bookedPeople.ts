import { t } from '@/app/i18n'
import type { ReservationSlot } from '@/models/PlayingCourt'
import { mayRemove, type Viewer } from '@/rules/slotActions'

export interface BookedPerson {
  name: string
  image: string | null
  link?: string
  notes?: string[]
  /** The player's id, if the viewer may remove them from the booking. */
  removable?: number | false
}

/** Replaces a name that the viewer may not see. */
const reserved = (logo: string | null): BookedPerson => ({ name: t('rezervirano'), image: logo })

/** A booking without players. Staff see its category. */
function withoutPlayers(slot: ReservationSlot, isStaff: boolean, logo: string | null): BookedPerson {
  const { name } = slot.category ?? {}
  if (!isStaff || !name) return reserved(logo)
  return { name: t('rezervirano2', { name }), image: null, notes: slot.name ? [slot.name] : [] }
}

/** The players of a booking. Names that the viewer may not see are replaced. `logo` is the club's. */
export function bookedPeople(slot: ReservationSlot, viewer: Viewer, logo: string | null): BookedPerson[] {
  const { players, type, name, created_by } = slot
  const { isStaff, seesNames } = viewer
  const [first] = players
  if (!first) return [withoutPlayers(slot, isStaff, logo)]
  if (!seesNames) return type === 'school_group' || players.length > 2 ? [reserved(logo)] : players.map(() => reserved(logo))
  const isHidden = (id: number) => seesNames === 'own' && id !== viewer.id
  if (type === 'school_group' && isHidden(first.id)) return [reserved(logo)]
  if (type === 'school_group') return [{ name: first.display_name, image: first.image ?? logo, link: `/school/${first.id}`, notes: [t('kolaTenisa')] }]
  return players.map((player, i) => {
    if (isHidden(player.id)) return reserved(logo)
    const isGuest = type === 'guest' && i === 0
    const notes = []
    if (isStaff && type !== 'guest') notes.push(player.membership || t('Nije član'))
    if (isStaff && i === 0 && ['in_behalf', 'guest'].includes(type) && created_by) notes.push(`${t('rezervacija2')} ${created_by.display_name}`)
    return {
      name: isGuest ? name : player.display_name,
      image: isGuest ? logo : player.image,
      link: isGuest ? undefined : `/player/${player.id}`,
      notes,
      removable: mayRemove(slot, player.id, viewer) && player.id,
    }
  })
}
