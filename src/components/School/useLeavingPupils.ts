import { t } from '@/app/i18n'
import { confirmAction } from '@/composables/confirmAction'
import { useSave } from '@/composables/useSave'
import { TrainingGroup } from '@/models/TrainingGroup'
import { pupilId } from '@/rules/school'
import { whoseEnds } from '@/rules/subscription'
import { useClubStore } from '@/store/club'

/** Asks before people leave a group, or the whole club, and names the plans that end so: those of pupils whom no other group keeps. */
export function useLeavingPupils() {
  const { busy, save } = useSave()

  async function confirmLeaving(people: readonly number[], question: { title?: string; subtitle: string }, from?: TrainingGroup) {
    let { subtitle } = question
    const isKnown = await save(async () => {
      const groups = await TrainingGroup.include('players').where('club', useClubStore().id).limit(100).all()
      const pupils = groups.flatMap(group => group.players!.map(pupil => ({ pupil, id: pupilId(pupil), leaves: !from || group.id === from.id })))
      const kept = pupils.filter(({ leaves }) => !leaves).map(({ id }) => id)
      const ending = new Map(pupils.filter(({ id, pupil }) => people.includes(id) && !kept.includes(id) && pupil.active_subscription).map(({ id, pupil }) => [id, pupil]))
      if (ending.size) subtitle = `${t(subtitle)}. ${whoseEnds([...ending.values()])}`
    })
    return isKnown && confirmAction({ ...question, subtitle })
  }

  return { busy, confirmLeaving }
}
