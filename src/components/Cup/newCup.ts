import { shallowRef } from 'vue'
import { dayOf } from '@/app/dates'
import { whyOr } from '@/composables/sayWhy'
import { useDraft } from '@/composables/useDraft'
import { Tournament } from '@/models/Tournament'
import { router } from '@/router'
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

/** The latest that the user made. When no answer comes, it tells whether a new one is there. */
export async function findLatest() {
  const own = await Tournament.where('admins', (useAuthStore().user as { id: number }).id).limit(1000).all()
  return own.sort((a, b) => b.id - a.id)[0]
}

/** Keeps what a wizard has gathered; from then on the tournament takes documents. */
export function useNewCup(fresh: CupDraft, plain: boolean) {
  const { draft, save } = useDraft(fresh)
  const cup = shallowRef<Tournament>()
  let latest: Tournament | undefined

  async function store(settings: CupDraft) {
    const id = cup.value?.id
    const saved = await new Tournament({ ...settings, ...(plain && unasked), ...(id ? { id } : { status: settings.access_level === 'open' ? '2' : '0' }) }).save()
    if (!id) saved.admit({ admins: [useAuthStore().user as object] }).catch(() => undefined)
    cup.value = saved
  }

  /** Pressed again after a step back, it changes the tournament that there is. */
  const createLiga = () => save({
    done: 'Uspješno ste spremili novi kup',
    failed: whyOr('Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno'),
    state: cup.value ? undefined : async () => (latest = await findLatest())?.id,
    next: () => void (cup.value ??= latest),
  }, store)

  async function getLeague() {
    cup.value = await Tournament.include('admins', 'players', 'rounds', 'documents').find(cup.value!.id).catch(() => cup.value)
  }

  async function leave() {
    const { id, access_level } = cup.value!
    const next = access_level === 'open' ? 'open' : draft.value.league_id ? 'liga_create' : 'privat'
    await router.replace(localePath(`/cup/${id}/${next}`))
    return true
  }

  return { newLiga: draft, cup, createLiga, getLeague, leave }
}
