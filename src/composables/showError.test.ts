/*
 * Passes errors to `showFormError` and reads the newest entry of the shared `toasts`, which no
 * case clears.
 */
import { AxiosError, type AxiosResponse } from 'axios'
import { expect, it } from 'vitest'
import { showFormError } from './showError'
import { toasts } from './toast'

const refused = (status: number, data: object = {}) => new AxiosError('Refused', undefined, undefined, undefined, { status, data } as AxiosResponse)

it.each([
  ['a lost response', new AxiosError('Network Error'), 'Nije stigao odgovor.'],
  ['an error of the back end', refused(500), 'Došlo je do greške.'],
  ['a missing right', refused(403), 'Došlo je do greške.'],
  ['wrong input', refused(422), 'Provjerite jesu li sva polja popunjena'],
  ['wrong input with a reason', refused(422, { message: 'Ime je zauzeto' }), 'Ime je zauzeto'],
])('a form asks the user to check the fields only after wrong input: %s', (_, error, text) => {
  // A 403 after a 500 gives the same text, so no second toast is added and the last entry still
  // fits.
  showFormError(error)
  expect(toasts.at(-1)!.text).toContain(text)
})
