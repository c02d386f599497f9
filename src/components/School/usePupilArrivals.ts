import { useRecord } from '@/composables/useRecord'
import { Attendance } from '@/models/Attendance'
import { CourtReservation } from '@/models/CourtReservation'
import type { TrainingGroup } from '@/models/TrainingGroup'
import { attendanceOf } from '@/rules/school'

/** A pupil's attendance at the trainings of a group, oldest first. */
export const usePupilArrivals = (group: () => TrainingGroup, pupil: () => number) =>
  useRecord(pupil, async id => attendanceOf(...await Promise.all([
    CourtReservation.where('school_group_id', group().id).where('from', '0000-00-00').all(),
    Attendance.where('user', id).where('school_group', group().id).all(),
  ])))
