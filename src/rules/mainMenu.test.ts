/*
 * Tests which paths mainMenu keeps for a kind of club, and which memberships portalClubs turns
 * into a list.
 */
import { describe, expect, it } from 'vitest'
import { mainMenu, portalClubs } from './mainMenu'
import type { ClubMember } from '@/models/User'

describe('main menu', () => {
  // A true hide_ranks keeps /rankings for a classic club; a tournament club loses it with either
  // value.
  it.each([
    ['classic', true, []],
    ['classic', false, ['/rankings']],
    ['tournament', true, ['/rankings', '/liga']],
    ['tournament', false, ['/rankings', '/liga']],
  ])('of a %s club with hide_ranks %s lacks %j', (type, hide_ranks, missing) => {
    const all = ['/', '/courts', '/player', '/result', '/rankings', '/schedule', '/liga', '/cup', '/doubles', '/news', '/classified', '/info']
    expect(mainMenu({ type, hide_ranks }).map(entry => entry.path)).toEqual(all.filter(path => !missing.includes(path as never)))
  })
})

describe('clubs listed in the portal', () => {
  const memberOf = (...ids: number[]) => Object.fromEntries(ids.map(id => [id, { name: `Club ${id}` } as ClubMember]))

  // Integer keys of an object are iterated in ascending order, so [40, 26, 12, 3] becomes 3, 12,
  // 26 after the cut to three; dropping 26 then leaves two, and 40 doesn't move up.
  it.each([
    [[40, 26, 12, 3], [3, 12]],
    [[26], []],
    [[5, 4, 3, 26], [3, 4, 5]],
  ])('of a member of %j: %j', (ids, listed) => expect(portalClubs(memberOf(...ids)).map(club => club.id)).toEqual(listed))
})
