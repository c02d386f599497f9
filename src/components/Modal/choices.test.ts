import { mount } from '@vue/test-utils'
import { describe, expect, it } from 'vitest'
import ModalOptions from './ModalOptions.vue'

const options = [{ name: 'first' }, { name: 'second' }]

/** What is answered after the taps. */
async function answer(props: object, ...taps: string[]) {
  const dialog = mount(ModalOptions, { props: { title: '', options, ...props }, global: { mocks: { $t: (key: string) => key } } })
  for (const tap of taps) await dialog.findAll('button').find(button => button.text() === tap)!.trigger('click')
  return [dialog.emitted('update')?.flat(), dialog.emitted('close')?.length]
}

describe('a choice of options', () => {
  it.each([
    ['the last tapped one once it is confirmed', {}, ['first', 'second', 'potvrdi'], [[1], 1]],
    ['nothing before that', {}, ['first'], [undefined, undefined]],
    ['nothing when it is closed', {}, ['first', 'zatvori'], [undefined, 1]],
    ['the entry itself at its tap', { confirm: false, sendObject: true }, ['first'], [[options[0]], 1]],
  ])('answers %s', async (_, props, taps, expected) => expect(await answer(props, ...taps)).toEqual(expected))
})
