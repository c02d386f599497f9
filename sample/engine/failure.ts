import { say, type Text } from '../texts'

/** Findings by field, as forms show them. */
export type Findings = Record<string, Text[] | undefined>

export class Failure extends Error {
  constructor(readonly status: number, readonly text: Text, readonly errors: Findings = {}) {
    super(say(text, 'en'))
  }

  /** The answer's body, in the caller's language. */
  in(language: string) {
    const errors = Object.entries(this.errors).map(([field, texts]) => [field, texts?.map(text => say(text, language))])
    return { message: say(this.text, language), errors: errors.length ? Object.fromEntries(errors) : undefined }
  }
}

/** Ends the call with an error answer; what users may read of it comes in both languages. */
export function fail(status: number, message: Text, errors?: Findings): never {
  throw new Failure(status, message, errors)
}

/** Ends the call with 422 when there are findings; the first one is the message. */
export function refuse(findings: Findings) {
  const [first] = Object.values(findings).flatMap(texts => texts ?? [])
  if (first !== undefined) fail(422, first, findings)
}
