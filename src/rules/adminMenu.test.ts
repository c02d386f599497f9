/*
 * Runs adminMenu with different rights and compares the paths of its groups, flattened in menu
 * order. Rights that a case doesn't name are false.
 */
import { expect, it } from 'vitest'
import { adminMenu } from './adminMenu'

const noRights = { isAdmin: false, isStaff: false, isOperator: false, isSupport: false }
const paths = (viewer: Partial<typeof noRights>) =>
  adminMenu({ ...noRights, ...viewer }).flatMap(group => group.entries.map(({ path }) => path))

it('shows each role its groups; support sees reports only as administrator of the club', () => {
  expect(paths({})).toEqual([])
  expect(paths({ isStaff: true })).toHaveLength(4)
  // The club's groups have 3, 2 and 5 entries, and the statistics 4. Support would add 2 more.
  expect(paths({ isAdmin: true, isStaff: true })).toHaveLength(14)
  expect(paths({ isAdmin: true, isStaff: true })).not.toContain('/admin/reports')
  expect(paths({ isAdmin: true, isStaff: true, isOperator: true, isSupport: true })).toContain('/admin/reports')
  expect(paths({ isOperator: true, isSupport: true })).toEqual(['/superadmin/users', '/superadmin', '/superadmin/multiteam'])
})
