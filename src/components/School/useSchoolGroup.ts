import { computed } from 'vue'
import { useRecord } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { TrainingGroup } from '@/models/TrainingGroup'
import { isPupilOrParent } from '@/rules/school'

/** Loads a group of the tennis school, with the user's roles and rights in it. */
export function useSchoolGroup(id: number, relations = ['players', 'players.subscriptions']) {
  const { user, isAdmin, isStaffOrOperator, isAdminOrOperator } = useRights()
  const group = useRecord(() => id, key => TrainingGroup.include(...relations).find(key))
  const isTrainer = computed(() => group.record?.trainers.some(trainer => trainer.id === user.value?.id) ?? false)

  const seesPupils = computed(() => isTrainer.value || isStaffOrOperator.value)

  const isOwn = (pupil: number) => isPupilOrParent(user.value, pupil)

  return {
    group,
    isTrainer,
    isPupil: computed(() => group.record?.players?.some(pupil => pupil.primary_contact_id === user.value?.id) ?? false),
    /** May edit the group. */
    mayEdit: computed(() => isTrainer.value || isAdminOrOperator.value),
    /** May mark attendance and record payments. */
    keepsRecords: computed(() => isTrainer.value && isAdmin.value),
    /** May see the data of all pupils. */
    seesPupils,
    /** Whether the pupil is the user or their child. */
    isOwn,
    seesPupil: (pupil: number) => seesPupils.value || isOwn(pupil),
  }
}
