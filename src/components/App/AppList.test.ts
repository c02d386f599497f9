/*
 * Checks that the list acts on the last record of an observer's report, by calling the observer's
 * callback by hand.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import AppList from './AppList.vue'

it('loads the next page if the newest of several reports shows the end of the list', () => {
  // Set when the list creates its observer, so it can be called only after `mount`.
  let tell: (records: { isIntersecting: boolean }[]) => void
  vi.stubGlobal('IntersectionObserver', class {
    constructor(callback: typeof tell) { tell = callback }
    observe() {}
    disconnect() {}
  })
  const more = vi.fn()
  mount(AppList, {
    props: { list: { items: [{ id: 1 }], notLoaded: false, more } as never, empty: 'none' },
    slots: { default: 'row' },
    global: { stubs: ['RouterLink'] },
  })
  // A slow device reports late, with several changes at once.
  tell!([{ isIntersecting: false }, { isIntersecting: true }])
  expect(more).toHaveBeenCalledOnce()
  // The newest record comes last and is false, so the count stays at one.
  tell!([{ isIntersecting: true }, { isIntersecting: false }])
  expect(more).toHaveBeenCalledOnce()
})
