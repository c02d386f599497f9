/*
 * Finds the signed-in user's own entry among the league's players, and sends his entry or
 * withdrawal. Each success is followed by a reload, and `own` follows from the reloaded players.
 */
import { computed } from 'vue'
import { http } from '@/app/http'
import { toast } from '@/composables/toast'
import type { RecordState } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { useSave } from '@/composables/useSave'
import type { League } from '@/models/League'
import { playsFor } from '@/rules/league'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/** Enters the signed-in user into a league, alone or in a pair, and takes him out again. */
export function useEntry(liga: RecordState<League>) {
  const auth = useAuthStore()
  const club = useClubStore()
  const { user, entry: standing } = useRights()
  const { busy, save } = useSave()
  const own = computed(() => liga.record?.players?.find(team => playsFor(team, user.value?.id)))

  /** A pyramid league takes a stranger into its club. */
  const joinClub = () => save(async () => {
    await http.put('v2/club/member', { member: [{ id: user.value!.id }], club_id: club.id })
    // The membership is already stored here. Without the `catch`, a failed refresh would make
    // `save` treat the whole step as failed.
    await auth.refreshUser().catch(() => undefined)
    toast.success('Uspješno ste korisnika prijavili u novi klub')
  }, 'Došlo je do greške, pokušajte ponovno')

  async function enter(pair?: object) {
    const members = pair ? { players: [pair], type: 'team' as const } : { players: [user.value as object] }
    if (!await save(() => liga.record!.admit(members), 'Došlo je do greške')) return false
    toast.success('Uspješno ste se prijavili u ligu')
    await liga.reload()
    // Runs after the entry has been stored, so its outcome doesn't change the `true` that is
    // returned. A pair never gets here.
    if (!pair && !standing.value && liga.record!.classification !== 'elo') await joinClub()
    return true
  }

  // Needs an entry in `own`. For a pair this is the pair's id, so the partner is taken out too.
  async function leave() {
    if (!await save(() => liga.record!.dismiss({ id: own.value!.id }, 'player'))) return false
    toast.success('Uspješno se odjavili iz lige')
    await liga.reload()
    return true
  }

  return { busy, own, enter, leave }
}
