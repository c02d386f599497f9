import { AxiosError, type AxiosResponse } from 'axios'
import { expect, it } from 'vitest'
import { showFormError } from './showError'
import { toasts } from './toast'

const refused = (status: number, data: object = {}) => new AxiosError('Refused', undefined, undefined, undefined, { status, data } as AxiosResponse)

it.each([
  ['a lost answer', new AxiosError('Network Error'), 'Nije stigao odgovor.'],
  ['a fault of the back end', refused(500), 'Došlo je do greške.'],
  ['a missing right', refused(403), 'Došlo je do greške.'],
  ['wrong input', refused(422), 'Provjerite jesu li sva polja popunjena'],
  ['wrong input with a reason', refused(422, { message: 'Ime je zauzeto' }), 'Ime je zauzeto'],
])('blames the fields of a form only for wrong input: %s', (_, error, text) => {
  showFormError(error)
  expect(toasts.at(-1)!.text).toContain(text)
})
