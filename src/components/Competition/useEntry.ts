import { computed } from 'vue'
import { sayWhy } from '@/composables/sayWhy'
import { toast } from '@/composables/toast'
import type { RecordState } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { useSave } from '@/composables/useSave'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import type { Roster } from '@/models/Roster'
import type { Team } from '@/models/Team'
import { playsFor } from '@/rules/league'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

interface Ways<T> {
  /** What is said after signing up and signing off. Message keys. */
  entered: string
  left: string
  /** Whether it takes a stranger who plays alone into its club. */
  joinsClub: (competition: T) => boolean
}

/** Enters the signed-in user into a competition, alone or in a pair, and takes him out again. */
export function useEntry<T extends Roster & { players?: Team[] }>(competition: RecordState<T>, { entered, left, joinsClub }: Ways<T>) {
  const auth = useAuthStore()
  const club = useClubStore()
  const { user, entry: standing } = useRights()
  const { busy, save } = useSave()
  const own = computed(() => competition.record?.players?.find(team => playsFor(team, user.value?.id)))

  const joinClub = () => save(async () => {
    await updateClubMembers({ member: [{ id: user.value!.id }], club_id: club.id })
    await auth.refreshUser().catch(() => undefined)
    toast.success('Uspješno ste korisnika prijavili u novi klub')
  }, 'Došlo je do greške, pokušajte ponovno')

  async function change(work: () => Promise<unknown>, done: string) {
    const isDone = await save(work, sayWhy)
    if (isDone) toast.success(done)
    // What somebody else did meanwhile may be why it was refused.
    await competition.reload()
    return isDone
  }

  async function enter(pair?: object) {
    const members = pair ? { players: [pair], type: 'team' as const } : { players: [user.value as object] }
    if (!await change(() => competition.record!.admit(members), entered)) return false
    if (!pair && !standing.value && joinsClub(competition.record!)) await joinClub()
    return true
  }

  const leave = () => change(() => competition.record!.dismiss({ id: own.value!.id }, 'player'), left)

  return { busy, own, enter, leave }
}
