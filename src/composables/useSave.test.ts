import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { defineComponent, effectScope, h, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { AxiosError, type AxiosResponse } from 'axios'
import { toasts } from './toast'
import { useSave, type SaveOptions } from './useSave'
import { useClubStore } from '@/store/club'

beforeEach(() => void setActivePinia(createPinia()))

const saving = () => effectScope().run(useSave)!
const noAnswer = new AxiosError('Network Error')
const refusal = new AxiosError('Refused', undefined, undefined, undefined, { status: 422, data: {} } as AxiosResponse)

/** A screen with one button, which is there until `isOpen` falls. */
function screen(work: () => Promise<unknown>, options: SaveOptions) {
  const isOpen = ref(true)
  const Button = defineComponent(() => {
    const { busy, save } = useSave()
    return () => h('button', { disabled: busy.value, onClick: () => save(work, options) })
  })
  const view = mount(defineComponent(() => () => (isOpen.value ? h(Button) : null)))
  return { isOpen, button: view.find('button') }
}

it('takes no second press until what follows stands, and another after a failure', async () => {
  let load = () => {}
  const work = vi.fn().mockRejectedValueOnce(noAnswer).mockResolvedValue(undefined)
  const { button } = screen(work, { next: () => new Promise<void>(done => (load = done)) })
  button.trigger('click')
  await button.trigger('click')
  await vi.waitFor(() => expect(button.element.disabled).toBe(false))
  expect(work).toHaveBeenCalledTimes(1)
  await button.trigger('click')
  await flushPromises()
  expect(button.element.disabled).toBe(true)
  load()
  await vi.waitFor(() => expect(button.element.disabled).toBe(false))
  expect(work).toHaveBeenCalledTimes(2)
})

it('takes no press on a button whose dialog it has closed', async () => {
  const work = vi.fn().mockResolvedValue(undefined)
  const { isOpen, button } = screen(work, { next: () => void (isOpen.value = false) })
  await button.trigger('click')
  await flushPromises()
  // Still to be seen while it fades out.
  button.element.disabled = false
  button.element.click()
  await flushPromises()
  expect(work).toHaveBeenCalledTimes(1)
})

it('counts as done what has changed the state, though no answer came', async () => {
  let newest = 4
  const state = async () => newest
  const next = vi.fn()
  const { save } = saving()
  expect(await save(async () => { newest++; throw noAnswer }, { state, next })).toBe(true)
  expect(next).toHaveBeenCalledTimes(1)
  expect(await save(async () => { throw noAnswer }, { state, next })).toBe(false)
  // A colleague did the same meanwhile: a refusal is one all the same.
  expect(await save(async () => { newest++; throw refusal }, { state, next })).toBe(false)
  expect(next).toHaveBeenCalledTimes(1)
})

it('stays busy until it is known how it ended, and can be left meanwhile', async () => {
  vi.useFakeTimers()
  const isAsking = () => toasts.some(({ text }) => text.includes('Provjeravamo'))
  let newest = 4
  let isOnline = true
  const state = vi.fn(async () => {
    if (!isOnline) throw noAnswer
    return newest
  })
  const send = (arrives: boolean) => async () => {
    isOnline = false
    if (arrives) newest++
    throw noAnswer
  }
  const scope = effectScope()
  const { busy, save } = scope.run(useSave)!
  const failed = vi.fn()

  const lost = save(send(false), { state, failed })
  await vi.advanceTimersByTimeAsync(100)
  expect(isAsking()).toBe(true)
  expect(await save(send(true), { state })).toBe(false)
  isOnline = true
  await vi.advanceTimersByTimeAsync(1000)
  expect(await lost).toBe(false)
  expect(failed).toHaveBeenCalledTimes(1)
  expect([busy.value, isAsking()]).toEqual([false, false])

  const arrived = save(send(true), { state, failed, done: 'Spremljeno' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(busy.value).toBe(true)
  scope.stop()
  // No pause is waited out once the network returns.
  isOnline = true
  window.dispatchEvent(new Event('online'))
  expect(await arrived).toBe(true)
  expect(toasts.map(({ text }) => text)).toEqual(['Spremljeno'])
  // The pauses grow.
  expect(state.mock.calls.length).toBeLessThan(15)
  vi.useRealTimers()
})

it('tells no end when another club would answer for its own', async () => {
  const { busy, save } = saving()
  const club = useClubStore()
  toasts.splice(0)
  const switchClub = async () => {
    club.id++
    throw noAnswer
  }
  expect(await save(switchClub, { state: async () => club.id, done: 'Spremljeno' })).toBe(false)
  expect([busy.value, toasts.length]).toEqual([false, 0])
})

it('is free again when what follows fails', async () => {
  const { busy, save } = saving()
  await expect(save(async () => undefined, { next: () => Promise.reject(noAnswer) })).rejects.toBe(noAnswer)
  expect(busy.value).toBe(false)
})
