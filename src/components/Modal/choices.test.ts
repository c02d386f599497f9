/*
 * Taps buttons of the options dialog by their text and compares what it emits.
 */
import { mount } from '@vue/test-utils'
import { describe, expect, it } from 'vitest'
import ModalOptions from './ModalOptions.vue'

const options = [{ name: 'first' }, { name: 'second' }]

/** Returns the emitted values after the taps. */
async function emitted(props: object, ...taps: string[]) {
  const dialog = mount(ModalOptions, { props: { title: '', options, ...props } })
  for (const tap of taps) await dialog.findAll('button').find(button => button.text() === tap)!.trigger('click')
  // `flat` joins the arguments of all `update` events, so `[[1], 1]` means one update with index 1
  // and one close. Undefined means that the event never came.
  return [dialog.emitted('update')?.flat(), dialog.emitted('close')?.length]
}

describe('a choice of options', () => {
  // By default the index is sent after the confirmation; `sendObject` sends the option itself.
  it.each([
    ['the last tapped option after a confirmation', {}, ['first', 'second', 'potvrdi'], [[1], 1]],
    ['nothing before the confirmation', {}, ['first'], [undefined, undefined]],
    ['nothing if it is closed', {}, ['first', 'zatvori'], [undefined, 1]],
    ['the option itself at a tap, without a confirmation', { confirm: false, sendObject: true }, ['first'], [[options[0]], 1]],
  ])('emits %s', async (_, props, taps, expected) => expect(await emitted(props, ...taps)).toEqual(expected))
})
