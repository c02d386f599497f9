import { shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { dayOf } from '@/app/dates'
import { toast } from '@/composables/toast'
import { guardDraft } from '@/composables/useDraft'
import { useSave } from '@/composables/useSave'
import { Tournament } from '@/models/Tournament'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

/** A tournament before anybody has chosen anything. */
export const newCup = () => ({
  name: '',
  is_doubles: false,
  price: null as number | null,
  online_payment: 0 as 0 | 1,
  access_level: 'private' as Tournament['access_level'],
  application_deadline: dayOf() as string | null,
  active_to: dayOf() as string | null,
  active_from: dayOf() as string | null,
  players_in_groups: 0,
  number_of_players: null as number | null,
  league_id: null as string | null,
  playing_sets: null as number | null,
  game_in_set: null as number | null,
  last_set: null as string | null,
  description: '',
  cup_scoring: null as number | null,
  show_on_velmora: true,
  show_in_club: true,
})

export type CupDraft = ReturnType<typeof newCup>

/** What the back end settles where the wizard doesn't ask. */
const unasked = { cup_scoring: undefined, show_on_velmora: undefined, show_in_club: undefined }

/** One that takes the players of a finished league has nothing more to ask about them. */
export const ofLeague = (name: string, id: string, is_doubles: boolean): CupDraft => ({ ...newCup(), name: `${name} — Turnir`, is_doubles, number_of_players: 0, league_id: id })

/** Keeps what a wizard has gathered; from then on the tournament takes documents. */
export function useNewCup(draft: CupDraft, plain: boolean) {
  const router = useRouter()
  const { save } = useSave()
  const cup = shallowRef<Tournament>()
  const keep = guardDraft(() => draft)

  /** Pressed again after a step back, it changes the tournament that there is. */
  const createLiga = () => save(async () => {
    const id = cup.value?.id
    const saved = await new Tournament({ ...draft, ...(plain && unasked), ...(id ? { id } : { status: draft.access_level === 'open' ? '2' : '0' }) }).save()
    if (!id) saved.admit({ admins: [useAuthStore().user as object] }).catch(() => undefined)
    cup.value = saved
    keep()
    toast.success('Uspješno ste spremili novi kup')
  }, 'Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno')

  const getLeague = () => save(async () => (cup.value = await Tournament.include('admins', 'players', 'rounds', 'documents').find(cup.value!.id)))

  async function leave() {
    const { id, access_level } = cup.value!
    const next = access_level === 'open' ? 'open' : draft.league_id ? 'liga_create' : 'privat'
    await router.push(localePath(`/cup/${id}/${next}`))
    return true
  }

  return { cup, createLiga, getLeague, leave }
}
