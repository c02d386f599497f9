/*
 * Checks that `useSave` runs one save at a time, reports the right result after a lost response,
 * and is released afterwards. Tests about pressing a button mount one through `screen`; the others
 * call `save` directly, from a bare scope made by `saving` or by the test. The errors `noResponse`
 * and `refused` lead to different paths: after the first, `save` compares the `state` from before
 * and after the work, while the second counts as a failure at once. The list `toasts` is shared by
 * all tests here.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { defineComponent, effectScope, h, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { AxiosError, type AxiosResponse } from 'axios'
import { toasts } from './toast'
import { useSave, type SaveOptions } from './useSave'
import { useClubStore } from '@/store/club'

beforeEach(() => void setActivePinia(createPinia()))

/**
 * `useSave` registers clean-up through `useShown`, so it needs a scope. This one is never stopped,
 * so the caller counts as shown throughout.
 */
const saving = () => effectScope().run(useSave)!
const noResponse = new AxiosError('Network Error')
const refused = (status: number) => new AxiosError('Refused', undefined, undefined, undefined, { status, data: {} } as AxiosResponse)

/** A screen with one button, which exists while `isOpen` is true. */
function screen(work: () => Promise<unknown>, options: SaveOptions) {
  const isOpen = ref(true)
  // The button is a component of its own, so that closing it ends the scope of its `useSave` while
  // the surrounding view lives on.
  const Button = defineComponent(() => {
    const { busy, save } = useSave()
    return () => h('button', { disabled: busy.value, onClick: () => save(work, options) })
  })
  const view = mount(defineComponent(() => () => (isOpen.value ? h(Button) : null)))
  return { isOpen, button: view.find('button') }
}

it('ignores a second press until the save and its `next` have finished, and works again after a failure', async () => {
  let load = () => {}
  const work = vi.fn().mockRejectedValueOnce(noResponse).mockResolvedValue(undefined)
  const { button } = screen(work, { next: () => new Promise<void>(done => (load = done)) })
  // Not awaited: the second press comes before Vue has rendered `disabled`, so only the check of
  // `busy` in `save` can stop it.
  button.trigger('click')
  await button.trigger('click')
  await vi.waitFor(() => expect(button.element.disabled).toBe(false))
  expect(work).toHaveBeenCalledTimes(1)
  await button.trigger('click')
  await flushPromises()
  // The work is done, but `next` waits for `load`, and `busy` covers both.
  expect(button.element.disabled).toBe(true)
  load()
  await vi.waitFor(() => expect(button.element.disabled).toBe(false))
  expect(work).toHaveBeenCalledTimes(2)
})

it('ignores a press on the button of a dialog that it has closed', async () => {
  const work = vi.fn().mockResolvedValue(undefined)
  const { isOpen, button } = screen(work, { next: () => void (isOpen.value = false) })
  await button.trigger('click')
  await flushPromises()
  // The button is still visible while the dialog fades out.
  button.element.disabled = false
  // The removed element still has its click listener. `save` returns early, because its component
  // is gone and `busy` was left true.
  button.element.click()
  await flushPromises()
  expect(work).toHaveBeenCalledTimes(1)
})

it('a save succeeds although loading the list again fails', async () => {
  const reload = () => Promise.reject(noResponse)
  // `attempt` swallows the failure of `reload`, since the work itself succeeded.
  expect(await saving().save(async () => undefined, { reload })).toBe(true)
})

it('after a lost response, the save has succeeded if the state has changed', async () => {
  let newest = 4
  const state = async () => newest
  const next = vi.fn()
  const { save } = saving()
  // The state goes from 4 to 5, so the work counts as carried out despite the error. In the next
  // call it is 5 before and after, and the error stands.
  expect(await save(async () => { newest++; throw noResponse }, { state, next })).toBe(true)
  expect(next).toHaveBeenCalledTimes(1)
  expect(await save(async () => { throw noResponse }, { state, next })).toBe(false)
  // A colleague has changed the state: a refused save has still failed.
  expect(await save(async () => { newest++; throw refused(422) }, { state, next })).toBe(false)
  expect(next).toHaveBeenCalledTimes(1)
})

it('after a lost response, stays busy until the back end responds, and shows the result after the user has left', async () => {
  vi.useFakeTimers()
  const isNoticeShown = () => toasts.some(({ text }) => text.includes('Provjeravamo'))
  let newest = 4
  let isOnline = true
  const state = vi.fn(async () => {
    // A busy back end refuses some of the requests.
    if (!isOnline) throw state.mock.calls.length % 2 ? noResponse : refused(429)
    return newest
  })
  // The connection breaks during the request. `isCarriedOut` decides whether the back end had
  // handled it by then.
  const send = (isCarriedOut: boolean) => async () => {
    isOnline = false
    if (isCarriedOut) newest++
    throw noResponse
  }
  const scope = effectScope()
  const { busy, save } = scope.run(useSave)!
  const failed = vi.fn()

  const lost = save(send(false), { state, failed })
  await vi.advanceTimersByTimeAsync(100)
  expect(isNoticeShown()).toBe(true)
  // The first save is still busy, so this work never runs and `newest` stays 4.
  expect(await save(send(true), { state })).toBe(false)
  isOnline = true
  await vi.advanceTimersByTimeAsync(1000)
  // The state can be loaded again and is still 4, so the first save has failed.
  expect(await lost).toBe(false)
  expect(failed).toHaveBeenCalledTimes(1)
  expect([busy.value, isNoticeShown()]).toEqual([false, false])

  const arrived = save(send(true), { state, failed, done: 'Spremljeno' })
  // A minute offline. Attempts at a fixed interval of one second would make about 60 calls, far
  // above the limit checked below.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(busy.value).toBe(true)
  // Stands for leaving the screen. The pending save goes on, and its message appears all the same.
  scope.stop()
  // Tries again at once when the network is back.
  isOnline = true
  window.dispatchEvent(new Event('online'))
  expect(await arrived).toBe(true)
  expect(toasts.map(({ text }) => text)).toEqual(['Spremljeno'])
  // The delays between attempts grow.
  expect(state.mock.calls.length).toBeLessThan(15)
  vi.useRealTimers()
})

it('shows no result after a change of club, since the back end would respond for the other club', async () => {
  const { busy, save } = saving()
  const club = useClubStore()
  // Removes messages left by earlier tests, because the end of this test counts them.
  toasts.splice(0)
  const switchClub = async () => {
    club.id++
    throw noResponse
  }
  // `attempt` returns false for `sessionChanged` before it handles `failed`, so neither a success
  // nor a failure is shown.
  expect(await save(switchClub, { state: async () => club.id, done: 'Spremljeno' })).toBe(false)
  expect([busy.value, toasts.length]).toEqual([false, 0])
})

it('is no longer busy after `next` has failed', async () => {
  const { busy, save } = saving()
  // An error in `next` isn't turned into false: it reaches the caller, and the `finally` in `save`
  // still releases the button.
  await expect(save(async () => undefined, { next: () => Promise.reject(noResponse) })).rejects.toBe(noResponse)
  expect(busy.value).toBe(false)
})
