/*
 * Creates two training groups and opens a message thread for each, with its trainers and pupils as
 * members.
 */
import { moment, onDay } from '../clock'
import { account } from '../tables/accounts'
import { firstGroup, trainingGroups, type TrainingGroupRow } from '../tables/school'
import { openThread } from '../threads'
import { personId } from './accounts'

/**
 * These ids rely on Grupa A being the first group added and Grupa B the next.
 */
export const group = { a: firstGroup, b: firstGroup + 1 } as const

export function seedSchool() {
  const add = (fields: Omit<TrainingGroupRow, 'id' | 'club_id' | 'thread_id' | 'created_at'>) =>
    trainingGroups.add({
      ...fields,
      club_id: 1,
      thread_id: openThread(fields.name, [...fields.trainers, ...fields.pupils]).id,
      created_at: moment(onDay(-190)),
    })
  add({ name: 'Grupa A', image: '/images/logo/A/1b6e4b.svg', trainers: [account.admin, account.trainer], pupils: [personId.child, 18, 27, 36, 45, 54] })
  add({ name: 'Grupa B', image: null, trainers: [account.trainer], pupils: [63, 20] })
}
