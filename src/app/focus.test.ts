/*
 * Checks that focus survives the removal of the focused element and the closing of a dialog. The
 * tests use real DOM events, because the code under test works through listeners and an observer
 * on `document`, which importing it installs.
 */
import { expect, it } from 'vitest'
import { keepFocus } from './focus'

/** Presses the button "Remove", which then calls `remove`. */
async function press(remove: (button: HTMLElement) => void) {
  document.body.innerHTML = '<ul><li id="row"><button>Remove</button> <a href="/player/1">Ana</a></li></ul>'
  const button = document.querySelector('button')!
  button.addEventListener('click', () => remove(button))
  button.focus()
  button.click()
  // Mutation observers report after the running code has ended, so the focus has moved only after
  // this wait.
  await new Promise(done => setTimeout(done))
}

it('after a button has removed itself, the element around it gets the focus, unless another element has it', async () => {
  await press(button => button.remove())
  expect(document.activeElement!.id).toBe('row')
  await press(button => button.closest('li')!.remove())
  expect(document.activeElement!.tagName).toBe('UL')
  await press(button => {
    button.remove()
    document.querySelector('a')!.focus()
  })
  expect(document.activeElement!.tagName).toBe('A')
})

it('after a dialog, the button that opened it gets the focus, although Safari focuses at most an element around it', () => {
  document.body.innerHTML = '<section tabindex="-1"><button>Book</button></section>'
  const [section, button] = [document.querySelector('section')!, document.querySelector('button')!]
  // First nothing has the focus, then the section has it. This comes before the click, since a
  // `focusin` event would make the code forget the pressed button.
  for (const focusAsSafari of [() => section.blur(), () => section.focus()]) {
    focusAsSafari()
    button.click()
    const giveFocusBack = keepFocus()
    section.blur()
    giveFocusBack()
    expect(document.activeElement).toBe(button)
    button.blur()
  }
})
