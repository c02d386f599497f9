import { expect, it } from 'vitest'
import './focus'

/** Presses the button "Remove", which then calls `remove`. */
async function press(remove: (button: HTMLElement) => void) {
  document.body.innerHTML = '<ul><li id="row"><button>Remove</button> <a href="/player/1">Ana</a></li></ul>'
  const button = document.querySelector('button')!
  button.addEventListener('click', () => remove(button))
  button.focus()
  button.click()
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
