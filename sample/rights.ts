import type { UserRow } from './world/accounts'

export const portalClubId = 26
export const operatorIds = [1, 2]

type Someone = UserRow | undefined

export const isOperator = (user: Someone) => user !== undefined && operatorIds.includes(user.id)

/** Operators may do whatever administrators may: the client's `runsClub`, and below its `servesClub`. */
export const isAdministrator = (user: Someone, clubId: number) => isOperator(user) || user?.standing[clubId]?.admin === true

export const isStaff = (user: Someone, clubId: number) => isAdministrator(user, clubId) || user?.standing[clubId]?.cashier === true

export const isMember = (user: Someone, clubId: number) => user?.standing[clubId]?.type === 'member'
