import { setThreadMembers } from './threads'
import { trainerOffers } from './tables/accounts'
import { plans, subscriptions } from './tables/pupils'
import { trainingGroups, type TrainingGroupRow } from './tables/school'

export const without = (ids: number[], id: number) => ids.filter(other => other !== id)

/** The group's conversation goes with its people. */
export const updateGroupThread = ({ thread_id, trainers, pupils }: TrainingGroupRow) => setThreadMembers(thread_id, [...trainers, ...pupils])

export const subscriptionsIn = (userId: number, clubId: number) =>
  subscriptions.where(row => row.user_id === userId && plans.need(row.plan_id).club_id === clubId)

/** A pupil's plan ends with his last group in the club. */
export function endPlanWithoutGroup(userId: number, clubId: number) {
  if (trainingGroups.first(group => group.club_id === clubId && group.pupils.includes(userId))) return
  for (const { id } of subscriptionsIn(userId, clubId)) subscriptions.remove(id)
}

/** Ends a user's part in a club's school: as a pupil, and as a trainer with the groups and the offer there. */
export function leaveSchool(userId: number, clubId: number) {
  for (const group of trainingGroups.where(({ club_id, pupils, trainers }) => club_id === clubId && [...pupils, ...trainers].includes(userId))) {
    group.pupils = without(group.pupils, userId)
    group.trainers = without(group.trainers, userId)
    updateGroupThread(group)
  }
  endPlanWithoutGroup(userId, clubId)
  for (const { id } of trainerOffers.where(({ user_id, club_id }) => user_id === userId && club_id === clubId)) trainerOffers.remove(id)
}
