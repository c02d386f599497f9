import type { UserRow } from './tables/accounts'

export const portalClubId = 26
export const operatorIds = [1, 2]

type Someone = UserRow | undefined

export const isOperator = (user: Someone) => user !== undefined && operatorIds.includes(user.id)

export const isBlocked = (user: Someone, clubId: number) => user?.standing[clubId]?.type === 'blocked'

/** A user's standing in a club, with the roles that count there. Blocked users have none, and get them back when they are unblocked. */
const activeIn = (user: Someone, clubId: number) => (isBlocked(user, clubId) ? undefined : user?.standing[clubId])

/** Operators may do whatever administrators may: the client's `isAdminOrOperator`, and below its `isStaffOrOperator`. */
export const isAdministrator = (user: Someone, clubId: number) => isOperator(user) || activeIn(user, clubId)?.admin === true

export const isStaff = (user: Someone, clubId: number) => isAdministrator(user, clubId) || activeIn(user, clubId)?.cashier === true

export const isMember = (user: Someone, clubId: number) => user?.standing[clubId]?.type === 'member'
