import { expect, it } from 'vitest'
import './focus'

/** Presses the button "Remove", which then goes as said. */
async function press(goes: (button: HTMLElement) => void) {
  document.body.innerHTML = '<ul><li id="row"><button>Remove</button> <a href="/player/1">Ana</a></li></ul>'
  const button = document.querySelector('button')!
  button.addEventListener('click', () => goes(button))
  button.focus()
  button.click()
  await new Promise(done => setTimeout(done))
}

it('goes on around a pressed button that has gone, unless something else took the focus', async () => {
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
