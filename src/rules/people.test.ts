/*
 * Tests how a record in a list leads to its page and how a typed text finds records by name.
 */
import { expect, it } from 'vitest'
import { filterByName, pageOf } from './people'

// Two players make a pair, whose own link is ignored. Otherwise the first player's link or id
// comes before that of the record, so team 70 leads to player 7.
it.each([
  ['a pair', { id: 101, link: '/player/101', players: [{ id: 1 }, { id: 2 }] }, '/doubles/101'],
  ['a singles team, whose id is not the player’s', { id: 70, players: [{ id: 7, link: '/player/7' }] }, '/player/7'],
  ['a singles team without a link', { id: 70, players: [{ id: 7 }] }, '/player/7'],
  ['a person', { id: 7, link: '/player/7' }, '/player/7'],
  ['a person without a link', { id: 7 }, '/player/7'],
])('finds the page of %s', (_case, userOrTeam, page) => expect(pageOf(userOrTeam)).toBe(page))

const names = ['Luka Žagar', 'Ana Marija Horvat Kos', 'Đuro Đurić Čačić', 'Ђорђе Николић']

// Unicode doesn't split đ into a letter and an accent, so it is replaced separately. A blank text
// yields only empty words, which every name contains.
it.each([
  ['zagar', ['Luka Žagar']],
  ['ŽAG', ['Luka Žagar']],
  [' kos   ana ', ['Ana Marija Horvat Kos']],
  ['ana zagar', []],
  ['cacic duro', ['Đuro Đurić Čačić']],
  ['đurić', ['Đuro Đurić Čačić']],
  ['николић ЂОРЂЕ', ['Ђорђе Николић']],
  ['', names],
  ['  ', names],
])('a user searches for "%s" and finds %j', (text, found) => {
  expect(filterByName(names.map(display_name => ({ display_name })), text).map(({ display_name }) => display_name)).toEqual(found)
  expect(filterByName(names.map(name => ({ name })), text).map(({ name }) => name)).toEqual(found)
})
