import { translate, type Text } from '../texts'

/** Error messages by field, shown in forms. */
export type FieldErrors = Record<string, Text[] | undefined>

export class Failure extends Error {
  constructor(readonly status: number, readonly text: Text, readonly errors: FieldErrors = {}) {
    super(translate(text, 'en'))
  }

  /** The response body, in the user's language. */
  in(language: string) {
    const errors = Object.entries(this.errors).map(([field, texts]) => [field, texts?.map(text => translate(text, language))])
    return { message: translate(this.text, language), errors: errors.length ? Object.fromEntries(errors) : undefined }
  }
}

/** Ends the request with an error response. Pass texts for users in both languages. */
export function fail(status: number, message: Text, errors?: FieldErrors): never {
  throw new Failure(status, message, errors)
}

/** Ends the request with 422 if there are errors. The first one is the message. */
export function failOnErrors(errors: FieldErrors) {
  const [first] = Object.values(errors).flatMap(texts => texts ?? [])
  if (first !== undefined) fail(422, first, errors)
}
