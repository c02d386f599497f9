import { expect, it } from 'vitest'
import { adminMenu } from './adminMenu'

const nobody = { isAdmin: false, isStaff: false, isOperator: false, isSupport: false }
const paths = (viewer: Partial<typeof nobody>) => adminMenu({ ...nobody, ...viewer }).flatMap(group => group.entries.map(({ path }) => path))

it('offers each role its groups, and reports to support only within a club it administers', () => {
  expect(paths({})).toEqual([])
  expect(paths({ isStaff: true })).toHaveLength(4)
  expect(paths({ isAdmin: true, isStaff: true })).toHaveLength(14)
  expect(paths({ isAdmin: true, isStaff: true })).not.toContain('/admin/reports')
  expect(paths({ isAdmin: true, isStaff: true, isOperator: true, isSupport: true })).toContain('/admin/reports')
  expect(paths({ isOperator: true, isSupport: true })).toEqual(['/superadmin/users', '/superadmin', '/superadmin/multiteam'])
})
