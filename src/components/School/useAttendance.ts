import { reactive } from 'vue'
import { screenChanged } from '@/app/taps'
import { toast } from '@/composables/toast'
import { useRecord } from '@/composables/useRecord'
import { Attendance } from '@/models/Attendance'
import type { CourtReservation } from '@/models/CourtReservation'
import type { Pupil, TrainingGroup } from '@/models/TrainingGroup'
import { pupilId } from '@/rules/school'

/** Who is at a training. Each pupil is marked by a tap of his own, also while others are still being saved. */
export function useAttendance(training: () => CourtReservation | undefined) {
  const present = useRecord(() => training()?.id, id => Attendance.where('reservation', id).all())
  const saving = reactive(new Set<number>())
  const find = (pupil: Pupil) => present.record?.find(({ user_id }) => user_id === pupilId(pupil))

  async function toggle(school_group: TrainingGroup, pupil: Pupil) {
    const id = pupilId(pupil)
    if (saving.has(id) || !present.record) return
    const stored = find(pupil)
    saving.add(id)
    try {
      if (stored) await stored.delete()
      const mark = stored ? undefined : await new Attendance({ school_group, reservation: training(), user: pupil.players[0] }).save()
      const others = present.record.filter(({ user_id }) => user_id !== id)
      present.keep(mark ? [...others, mark] : others)
      toast.success(mark ? 'Uspješno ste prijavili dolazak' : 'Uspješno ste odjavili dolazak', null, 1000)
    } catch {
      toast.danger('Došlo je do greške, pokušajte ponovno')
    }
    // The second half of a double tap would take it back.
    screenChanged()
    saving.delete(id)
    // Another trainer may be marking too.
    await present.reload()
  }

  return { present, saving, isPresent: (pupil: Pupil) => find(pupil) !== undefined, toggle }
}
