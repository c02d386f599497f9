import { computed } from 'vue'
import { useRecord } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { TrainingGroup } from '@/models/TrainingGroup'
import { answersFor } from '@/rules/school'

/** A group of the tennis school, and what the viewer is to it. */
export function useSchoolGroup(id: number, relations = ['players', 'players.subscriptions']) {
  const { user, isAdmin, isStaffOrOperator, isAdminOrOperator } = useRights()
  const group = useRecord(() => id, key => TrainingGroup.include(...relations).find(key))
  const isTrainer = computed(() => group.record?.trainers.some(trainer => trainer.id === user.value?.id) ?? false)

  const seesPupils = computed(() => isTrainer.value || isStaffOrOperator.value)

  const isOwn = (pupil: number) => answersFor(user.value, pupil)

  return {
    group,
    isTrainer,
    isPupil: computed(() => group.record?.players?.some(pupil => pupil.primary_contact_id === user.value?.id) ?? false),
    /** Changes the group. */
    mayEdit: computed(() => isTrainer.value || isAdminOrOperator.value),
    /** Marks who came, and takes payments. */
    keepsRecords: computed(() => isTrainer.value && isAdmin.value),
    /** Reads what the school knows of every pupil. */
    seesPupils,
    /** The viewer himself, or a child of his. */
    isOwn,
    seesPupil: (pupil: number) => seesPupils.value || isOwn(pupil),
  }
}
