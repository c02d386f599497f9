import { flushPromises, mount } from '@vue/test-utils'
import { defineComponent, effectScope, h, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { router } from '@/router'
import { useSave } from './useSave'

/** A screen with one button, which is there until `isOpen` falls. */
function screen(work: () => Promise<unknown>, then: (saved: boolean) => unknown = () => undefined) {
  const isOpen = ref(true)
  const Button = defineComponent(() => {
    const { busy, save } = useSave()
    return () => h('button', { disabled: busy.value, onClick: async () => then(await save(work, () => undefined)) })
  })
  const view = mount(defineComponent(() => () => (isOpen.value ? h(Button) : null)))
  return { isOpen, button: view.find('button') }
}

it('saves once for two presses, and again after a failure', async () => {
  const work = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(undefined)
  const { button } = screen(work)
  button.trigger('click')
  await button.trigger('click')
  await vi.waitFor(() => expect(button.element.disabled).toBe(false))
  expect(work).toHaveBeenCalledTimes(1)
  await button.trigger('click')
  await vi.waitFor(() => expect(button.element.disabled).toBe(false))
  expect(work).toHaveBeenCalledTimes(2)
})

it('goes on with what one press saves in two steps, busy until the end', async () => {
  const { busy, save } = effectScope().run(useSave)!
  const finish: (() => void)[] = []
  const work = () => new Promise<void>(done => finish.push(done))
  const both = save(work).then(done => done && save(work))
  finish[0]!()
  await vi.waitFor(() => expect(finish).toHaveLength(2))
  await new Promise(done => setTimeout(done, 20))
  expect(busy.value).toBe(true)
  finish[1]!()
  expect(await both).toBe(true)
  await vi.waitFor(() => expect(busy.value).toBe(false))
})

it('takes no press on a button whose dialog it has closed', async () => {
  const work = vi.fn().mockResolvedValue(undefined)
  const { isOpen, button } = screen(work, () => (isOpen.value = false))
  await button.trigger('click')
  await flushPromises()
  // Still to be seen while it fades out.
  button.element.disabled = false
  button.element.click()
  await flushPromises()
  expect(work).toHaveBeenCalledTimes(1)
})

it('stays busy while the next page is on its way', async () => {
  let refuse = () => {}
  const stop = router.beforeEach(() => new Promise<false>(resolve => (refuse = () => resolve(false))))
  const work = vi.fn().mockResolvedValue(undefined)
  const { button } = screen(work, () => router.push('/info'))
  await button.trigger('click')
  await new Promise(done => setTimeout(done, 20))
  expect(button.element.disabled).toBe(true)
  refuse()
  await vi.waitFor(() => expect(button.element.disabled).toBe(false))
  stop()
})
