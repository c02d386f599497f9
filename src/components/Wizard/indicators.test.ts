/*
 * Checks how many dots the wizard's indicators fill, by mounting them and comparing their dots,
 * drawn as a short string, with the expected text.
 */
import { mount, type VueWrapper } from '@vue/test-utils'
import { describe, expect, it } from 'vitest'
import Indicator from './Indicator.vue'
import IndicatorSteps from './IndicatorSteps.vue'
import IndicatorTab from './IndicatorTab.vue'

/** Filled and empty dots as "O" and "o", the small ones as "*" and ".". */
const drawing = (indicator: VueWrapper) => indicator.findAll('.dot').map(dot => {
  const [filled, empty] = dot.classes('is-small') ? '*.' : 'Oo'
  return dot.classes('is-filled') ? filled : empty
}).join('')

describe('indicator dots', () => {
  // Tabs and steps count from 0, so tab 6 of 8 fills seven dots. The small dots appear on tab 7,
  // the last one, where step 2 fills two of three.
  it.each([
    [{ tabs: 2 }, 1, 0, 'OO'],
    [{ tabs: 8, steps: 3 }, 6, 0, 'OOOOOOOo'],
    [{ tabs: 8, steps: 3 }, 7, 0, 'OOOOOOOO...'],
    [{ tabs: 8, steps: 3 }, 7, 2, 'OOOOOOOO**.'],
  ])('of a wizard with %j on tab %i, step %i: %s', (options, activeTab, activeStep, dots) => {
    expect(drawing(mount(Indicator, { props: { options, activeTab, activeStep } }))).toBe(dots)
  })

  it('count the current step of a wizard without tabs, and the current round of a bracket', () => {
    // Here the current step is filled too: step 0 already fills one dot of seven.
    expect(drawing(mount(IndicatorSteps, { props: { options: { steps: 7 }, activeStep: 0 } }))).toBe('Ooooooo')
    expect(drawing(mount(IndicatorSteps, { props: { options: { steps: 7 }, activeStep: 6 } }))).toBe('OOOOOOO')
    expect(drawing(mount(IndicatorTab, { props: { numberOfTabs: 5, activeTab: 2 } }))).toBe('OOOoo')
  })
})
