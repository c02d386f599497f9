/*
 * Puts the signed-in user on a competition's roster or takes one of their entries off it.
 * Entering, leaving and joining the club all run through `change` of one `useChanges`, so they
 * share the same `busy`. The entry comes first, and joining the club follows only once it has
 * succeeded. `isOwn` decides which teams count as the user's, both for the displayed entries and
 * for the ids that `findOwn` collects.
 */
import { computed } from 'vue'
import { showError, showErrorOr } from '@/composables/showError'
import { useChanges } from '@/composables/useChanges'
import type { RecordState } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import type { Roster } from '@/models/Roster'
import type { Team } from '@/models/Team'
import { playsFor } from '@/rules/league'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

interface Options<T> {
  /** Shown after entering and after leaving. Message keys. */
  enteredText: string
  leftText: string
  /** Whether a player who enters alone also joins the club. */
  joinsClub: (competition: T) => boolean
}

/** Enters the signed-in user into a competition, alone or in a pair, and withdraws the entry. */
export function useEntry<T extends Roster & { players?: Team[] }>(
  competition: RecordState<T>,
  { enteredText, leftText, joinsClub }: Options<T>,
) {
  const auth = useAuthStore()
  const club = useClubStore()
  const { user, clubMember } = useRights()
  const { busy, change } = useChanges(competition)
  const isOwn = (team: Team) => playsFor(team, user.value?.id)
  /** In doubles, a user can have entries with several partners. */
  const ownEntries = computed(() => competition.record?.players?.filter(isOwn) ?? [])
  const findOwn = async () => (await competition.record!.competitors()).filter(isOwn).map(({ id }) => id)

  const joinClub = () => change('join', async () => {
    await updateClubMembers({ member: [{ id: user.value!.id }], club_id: club.id })
    // The user has joined by now, so a failed refresh is ignored. Otherwise the join would be
    // reported as failed.
    await auth.refreshUser().catch(() => undefined)
  }, { done: 'Uspješno ste se prijavili u novi klub', failed: showErrorOr('Došlo je do greške, pokušajte ponovno') })

  async function enter(pair?: object) {
    const members = pair ? { players: [pair], type: 'team' as const } : { players: [user.value as object] }
    if (!await change('enter', () => competition.record!.admit(members), { done: enteredText, failed: showErrorOr('Došlo je do greške'), state: findOwn })) return false
    // The entry stands even if joining the club fails, so the result is true either way.
    if (!pair && !clubMember.value && joinsClub(competition.record!)) await joinClub()
    return true
  }

  // Withdraws by the id of the entry, not of the user: entries with other partners have ids of
  // their own.
  const leave = ({ id }: Team) =>
    change('leave', () => competition.record!.dismiss({ id }, 'player'), { done: leftText, failed: showError, state: findOwn })

  return { busy, ownEntries, enter, leave }
}
