/** Findings by field, as forms show them. */
export type Findings = Record<string, string[] | undefined>

export class Failure extends Error {
  constructor(readonly status: number, message: string, readonly errors?: Findings) {
    super(message)
  }
}

/** Ends the call with an error answer. */
export function fail(status: number, message: string, errors?: Findings): never {
  throw new Failure(status, message, errors)
}

/** Ends the call with 422 when there are findings; the first one is the message. */
export function refuse(findings: Findings) {
  const [first] = Object.values(findings).flatMap(texts => texts ?? [])
  if (first !== undefined) fail(422, first, findings)
}
