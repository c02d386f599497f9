import { dayOf } from '@/app/dates'
import { failureStatus } from '@/app/http'
import { t } from '@/app/i18n'
import { showErrorOr } from '@/composables/showError'
import { useRemoval } from '@/composables/useRemoval'
import { useSignOut } from '@/composables/useSignOut'
import { CourtReservation } from '@/models/CourtReservation'
import { TrainingGroup } from '@/models/TrainingGroup'
import { User } from '@/models/User'
import { currency } from '@/app/money'
import { useClubStore } from '@/store/club'

/** The owner of a booking: the player who made it. If staff made it, the first player. */
function ownerOf({ players, created_by }: CourtReservation) {
  const ids = players.flatMap(side => side.players).map(player => player.id)
  return ids.find(id => id === created_by?.id) ?? ids[0]
}

/** The bookings that are cancelled with the user's account. A training stays if another trainer can take it over. */
async function cancelledWith(id: number, bookings: CourtReservation[]) {
  const isOther = (person: { id: number }) => person.id !== id
  const clubs = new Set(bookings.flatMap(({ type, court }) => (type === 'school_group' && court ? court.club.id : [])))
  const groups = clubs.size ? await TrainingGroup.include('trainers').whereIn('club', [...clubs]).limit(100).all() : []
  return bookings.filter(booking => {
    if (booking.type !== 'school_group') return ownerOf(booking) === id
    const group = groups.find(({ id: groupId }) => groupId === booking.school_group_id)
    return ![...booking.players.flatMap(side => side.players), ...group?.trainers ?? []].some(isOther)
  })
}

/** Text of the confirmation: the remaining money and the number of bookings that will be cancelled, followed by `words`. */
async function confirmationText(id: number, words: string) {
  const { wallets = [], club_member } = await User.include('wallets').find(id)
  // No filter in the portal: it covers all clubs, including those where the user plays without being a member.
  const clubs = useClubStore().isPortal ? [] : Object.keys(club_member)
  const bookings = await CourtReservation.where('player', id).where('from', dayOf()).whereIn('club', clubs).limit(1000).all()
  const count = (await cancelledWith(id, bookings.filter(({ from }) => Date.parse(from) > Date.now()))).length
  const amount = wallets.filter(wallet => wallet.amount).map(wallet => currency(wallet.amount)).join(', ')
  return [
    amount && t('naAkontacijskimRaunimaOstaje', { amount }),
    count && t('otkazujuSeNadolazeeRezervacije', { count }),
    t(words),
  ].filter(Boolean).join(' ')
}

/** Also works after the user's own account is deleted, which ends the session. */
const accountExists = (id: number) => User.find(id).then(
  () => true,
  error => (failureStatus(error) === 404 ? false : Promise.reject(error)),
)

/** Deletes the user's own account and signs out, or deletes a member's. Asks first. Calls `leaving` before it leaves the page. */
export function useAccountRemoval(isMe: boolean, leaving: () => void = () => undefined) {
  const signOut = useSignOut()
  const { busy, remove } = useRemoval({
    question: isMe ? 'brisanjeProfila' : 'trajnoObriiKorisnika',
    success: 'Uspješno ste obrisali profil',
    failure: showErrorOr('Došlo je do greške, pokušajte ponovno'),
    next() {
      leaving()
      return isMe ? signOut() : '/player'
    },
  })
  const words = isMe ? 'Nakon potvrde više nećete imati profil' : 'Nakon brisanja korisnika svi podaci će biti obrisani'
  return {
    busy,
    remove: (id: number) => remove(new User({ id }), {
      ask: () => confirmationText(id, words),
      state: () => accountExists(id),
    }),
  }
}
