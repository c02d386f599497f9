import { setThreadMembers } from './threads'
import { trainerOffers } from './tables/accounts'
import { plans, subscriptions } from './tables/pupils'
import { trainingGroups, type TrainingGroupRow } from './tables/school'

export const without = (ids: number[], id: number) => ids.filter(other => other !== id)

/** Updates the members of the group's conversation. */
export const updateGroupThread = ({ thread_id, trainers, pupils }: TrainingGroupRow) =>
  setThreadMembers(thread_id, [...trainers, ...pupils])

export const subscriptionsIn = (userId: number, clubId: number) =>
  subscriptions.where(row => row.user_id === userId && plans.need(row.plan_id).club_id === clubId)

/** Ends a pupil's plan if they have no group left in the club. */
export function endPlanWithoutGroup(userId: number, clubId: number) {
  if (trainingGroups.first(group => group.club_id === clubId && group.pupils.includes(userId))) return
  for (const { id } of subscriptionsIn(userId, clubId)) subscriptions.remove(id)
}

/** Removes a user from a club's school, as a pupil and as a trainer. */
export function leaveSchool(userId: number, clubId: number) {
  const groups = trainingGroups.where(({ club_id, pupils, trainers }) =>
    club_id === clubId && [...pupils, ...trainers].includes(userId))
  for (const group of groups) {
    group.pupils = without(group.pupils, userId)
    group.trainers = without(group.trainers, userId)
    updateGroupThread(group)
  }
  endPlanWithoutGroup(userId, clubId)
  for (const { id } of trainerOffers.where(({ user_id, club_id }) => user_id === userId && club_id === clubId)) trainerOffers.remove(id)
}
