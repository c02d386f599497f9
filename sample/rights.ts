import type { UserRow } from './tables/accounts'

export const portalClubId = 26
export const operatorIds = [1, 2]

type MaybeUser = UserRow | undefined

export const isOperator = (user: MaybeUser) => user !== undefined && operatorIds.includes(user.id)

export const isBlocked = (user: MaybeUser, clubId: number) => user?.club_status[clubId]?.type === 'blocked'

/** A user's roles in a club. A blocked user has none until they are unblocked. */
const activeStatus = (user: MaybeUser, clubId: number) => (isBlocked(user, clubId) ? undefined : user?.club_status[clubId])

/** True for operators too, like `isAdminOrOperator` in the client. `isStaff` is like its `isStaffOrOperator`. */
export const isAdministrator = (user: MaybeUser, clubId: number) => isOperator(user) || activeStatus(user, clubId)?.admin === true

export const isStaff = (user: MaybeUser, clubId: number) => isAdministrator(user, clubId) || activeStatus(user, clubId)?.cashier === true

export const isMember = (user: MaybeUser, clubId: number) => user?.club_status[clubId]?.type === 'member'
