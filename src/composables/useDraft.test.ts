/*
 * Checks how `useDraft` merges a form's edits with changes made elsewhere, and when input counts
 * as unsaved. The stored club is one object behind `find` and `store`, so a save is visible to the
 * next load. The tests that edit it flush promises first, because the draft is undefined until the
 * load has resolved.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { useDraft } from './useDraft'

beforeEach(() => setActivePinia(createPinia()))

const inScope = <T>(run: () => T) => effectScope().run(run)!

/** A club stored in the back end, where colleagues can change it. */
function storedClub() {
  const club = { id: 1, name: 'TK Jelenovac', phone: '01', social: { facebook: '', instagram: '' }, owner: { id: 6, name: 'Marko' } }
  // Copies on the way out, as `store` does on the way in. With shared references, typing into the
  // draft would change the stored club without a save.
  const copy = () => JSON.parse(JSON.stringify(club)) as typeof club
  return {
    club,
    find: async () => copy(),
    store: async (record: typeof club) => void Object.assign(club, JSON.parse(JSON.stringify(record))),
  }
}

it('a user saves their changes, and a colleague’s changes to other fields stay', async () => {
  const { club, find, store } = storedClub()
  const { draft, isChanged, save } = inScope(() => useDraft(find))
  await flushPromises()
  draft.value!.name = 'TK Jelen'
  draft.value!.social.facebook = 'jelen'
  draft.value!.owner = { id: 7, name: 'Ana' }
  expect(isChanged.value).toBe(true)
  // Changes the club after the form has loaded it. `social` has no id, so it merges field by
  // field. `owner` has one and counts as a single value, so the user's 7 replaces 8 as a whole.
  Object.assign(club, { phone: '02', social: { facebook: '', instagram: 'tk' }, owner: { id: 8, name: 'Ema' } })

  expect(await save({}, store)).toBe(true)
  expect(club).toEqual({ id: 1, name: 'TK Jelen', phone: '02', social: { facebook: 'jelen', instagram: 'tk' }, owner: { id: 7, name: 'Ana' } })
  // The form shows the stored record.
  expect(draft.value).toEqual(club)
  expect(isChanged.value).toBe(false)
})

it('input typed during a save stays in the form and counts as unsaved', async () => {
  const { club, find, store } = storedClub()
  const { draft, isChanged, save } = inScope(() => useDraft(find))
  await flushPromises()
  draft.value!.name = 'TK Jelen'
  await save({}, async record => {
    // The record was built before `store` runs, so this name misses the save. The reload
    // afterwards keeps it, since it differs from the name that was sent.
    draft.value!.name = 'TK Jelenovac 1951'
    await store(record)
  })
  expect(club.name).toBe('TK Jelen')
  expect(draft.value!.name).toBe('TK Jelenovac 1951')
  expect(isChanged.value).toBe(true)
  await save({}, store)
  expect(club.name).toBe('TK Jelenovac 1951')
  expect(isChanged.value).toBe(false)
})

it('the input of a new record stays unsaved if saving fails', async () => {
  const { draft, isChanged, save } = inScope(() => useDraft({ title: '' }))
  expect(isChanged.value).toBe(false)
  draft.value.title = 'Krov je popravljen'
  const store = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(undefined)
  // A failed save resolves to false instead of rejecting. The last saved copy still has the empty
  // title, so the same input can be sent again.
  expect(await save({}, store)).toBe(false)
  expect(isChanged.value).toBe(true)
  expect(await save({}, store)).toBe(true)
  expect(store).toHaveBeenLastCalledWith({ title: 'Krov je popravljen' })
  expect(isChanged.value).toBe(false)
})
