/*
 * Mounts a wizard of three steps in two stages, and reads the text of its fieldset to see which
 * step is open. One test saves while a required choice is missing, the other walks forward and
 * then back through `handleBack`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import StepWizard from './StepWizard.vue'
import { handleBack } from '@/composables/backButton'

const slots = { naziv: 'a', rokovi: 'b', detaljnije: 'c' }
const stages = [{ title: 'Korak 1', steps: ['naziv', 'rokovi'] }, { title: 'Korak 2', steps: ['detaljnije'] }]
Element.prototype.scrollIntoView = vi.fn()

it('a user saves without a required choice, and the step with that choice opens', async () => {
  let accepts = false
  const actions = { detaljnije: { label: 'spremi', run: async () => accepts } }
  const screen = mount(StepWizard, { props: { stages, actions, required: { naziv: 'Kup', rokovi: null, detaljnije: null } }, slots })
  const next = async () => {
    await screen.findAll('.page-foot button').at(-1)!.trigger('click')
    await flushPromises()
    return screen.find('fieldset').text()
  }
  // The items are evaluated in order, each click after the previous one has settled. The third
  // click, on the last step, leads to b because `rokovi` is still null.
  expect([await next(), await next(), await next()]).toEqual(['b', 'c', 'b'])
  await screen.setProps({ required: { naziv: 'Kup', rokovi: 3, detaljnije: 4 } })
  expect([await next(), await next()]).toEqual(['c', 'c'])
  accepts = true
  expect(await next()).toBe('c')
  // Disposes of the wizard's scope, so that nothing it registered for the back button remains for
  // the next test.
  screen.unmount()
})

it('a user presses the back button and returns step by step, also between stages, until the wizard closes', async () => {
  const screen = mount(StepWizard, { props: { stages }, slots })
  const shown = () => screen.find('fieldset').text()
  const next = () => screen.findAll('.page-foot button').at(-1)!.trigger('click')
  for (const step of ['b', 'c']) {
    await next()
    await flushPromises()
    expect(shown()).toBe(step)
  }
  for (const step of ['b', 'a']) {
    expect(handleBack()).toBe(true)
    // `handleBack` answers at once, but the earlier step may render later, so its text is polled.
    await vi.waitFor(() => expect(shown()).toBe(step))
  }
  expect(handleBack()).toBe(false)
  screen.unmount()
})
