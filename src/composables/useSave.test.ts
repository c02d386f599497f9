import { flushPromises, mount } from '@vue/test-utils'
import { defineComponent, effectScope, h, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { AxiosError, type AxiosResponse } from 'axios'
import { toasts } from './toast'
import { useSave, type SaveOptions } from './useSave'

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

it('asks before another try how the last one ended, and sends nothing twice', async () => {
  let newest = 4
  let isOnline = true
  const state = async () => {
    if (!isOnline) throw noAnswer
    return newest
  }
  const send = vi.fn(async (arrives: boolean) => {
    isOnline = false
    if (arrives) newest++
    throw noAnswer
  })
  const { open, save } = saving()
  const failed = vi.fn()

  expect(await save(() => send(true), { state, failed })).toBe(false)
  expect(open.value).toBe(true)
  expect(toasts.at(-1)!.text).toContain('dvaput')
  expect(await save(() => send(true), { state, failed })).toBe(false)
  expect(open.value).toBe(true)
  isOnline = true
  expect(await save(() => send(true), { state, failed })).toBe(true)
  expect(send).toHaveBeenCalledTimes(1)
  expect(open.value).toBe(false)

  expect(await save(() => send(false), { state, failed })).toBe(false)
  isOnline = true
  send.mockResolvedValue(undefined as never)
  expect(await save(() => send(false), { state, failed })).toBe(true)
  expect(send).toHaveBeenCalledTimes(3)
  expect(failed).not.toHaveBeenCalled()
})
