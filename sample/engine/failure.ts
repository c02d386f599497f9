import { translate, type Text } from '../texts'

/** Findings by field, as forms show them. */
export type FieldErrors = Record<string, Text[] | undefined>

export class Failure extends Error {
  constructor(readonly status: number, readonly text: Text, readonly errors: FieldErrors = {}) {
    super(translate(text, 'en'))
  }

  /** The answer's body, in the caller's language. */
  in(language: string) {
    const errors = Object.entries(this.errors).map(([field, texts]) => [field, texts?.map(text => translate(text, language))])
    return { message: translate(this.text, language), errors: errors.length ? Object.fromEntries(errors) : undefined }
  }
}

/** Ends the call with an error answer; what users may read of it comes in both languages. */
export function fail(status: number, message: Text, errors?: FieldErrors): never {
  throw new Failure(status, message, errors)
}

/** Ends the call with 422 when there are findings; the first one is the message. */
export function failOnErrors(errors: FieldErrors) {
  const [first] = Object.values(errors).flatMap(texts => texts ?? [])
  if (first !== undefined) fail(422, first, errors)
}
