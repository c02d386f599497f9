import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import StepWizard from './StepWizard.vue'
import { stepBack } from '@/composables/useDialog'

it('goes one step back by the back key, over its stages too, and leaves only from the first', async () => {
  Element.prototype.scrollIntoView = vi.fn()
  const stages = [{ title: 'Korak 1', steps: ['naziv', 'rokovi'] }, { title: 'Korak 2', steps: ['detaljnije'] }]
  const steps = { naziv: 'a', rokovi: 'b', detaljnije: 'c' }
  const screen = mount(StepWizard, { props: { stages }, slots: steps, global: { mocks: { $t: (key: string) => key } } })
  const shown = () => screen.find('fieldset').text()
  const next = () => screen.findAll('.page-foot button').at(-1)!.trigger('click')
  for (const step of ['b', 'c']) {
    await next()
    await flushPromises()
    expect(shown()).toBe(step)
  }
  for (const step of ['b', 'a']) {
    expect(stepBack()).toBe(true)
    await vi.waitFor(() => expect(shown()).toBe(step))
  }
  expect(stepBack()).toBe(false)
  screen.unmount()
})
