/*
 * Loads the club's groups with their pupils, works out whose active subscriptions would end, adds
 * them to the question and then asks it. Without `from`, people leave all groups; with it, just
 * that one.
 */
import { t } from '@/app/i18n'
import { confirmAction } from '@/composables/confirmAction'
import { useSave } from '@/composables/useSave'
import { TrainingGroup } from '@/models/TrainingGroup'
import { pupilId } from '@/rules/school'
import { endingPlansText } from '@/rules/subscription'
import { useClubStore } from '@/store/club'

/**
 * Asks for confirmation before people leave a group or the whole club. Lists the subscriptions that end with it:
 * those of pupils who are in no other group.
 */
export function useLeavingPupils() {
  const { busy, save } = useSave()

  async function confirmRemoval(people: readonly number[], question: { title?: string; subtitle: string }, from?: TrainingGroup) {
    let { subtitle } = question
    const hasLoaded = await save(async () => {
      const groups = await TrainingGroup.include('players').where('club', useClubStore().id).limit(100).all()
      const pupils = groups.flatMap(group => group.players!.map(pupil => ({
        pupil,
        id: pupilId(pupil),
        leaves: !from || group.id === from.id,
      })))
      // Empty when people leave the club, since each entry then counts as leaving. Someone in
      // groups 1 and 2 who leaves group 1 is listed here through group 2, so their plan isn't
      // announced as ending.
      const inOtherGroups = pupils.filter(({ leaves }) => !leaves).map(({ id }) => id)
      // Keyed by id, so a pupil of several groups is named once.
      const ending = new Map(pupils
        .filter(({ id, pupil }) => people.includes(id) && !inOtherGroups.includes(id) && pupil.active_subscription)
        .map(({ id, pupil }) => [id, pupil]))
      if (ending.size) subtitle = `${t(subtitle)}. ${endingPlansText([...ending.values()])}`
    })
    return hasLoaded && confirmAction({ ...question, subtitle })
  }

  return { busy, confirmRemoval }
}
