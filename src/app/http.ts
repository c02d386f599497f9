import axios, { AxiosError, isAxiosError, type AxiosResponse } from 'axios'
import { parseReviver } from './responseFields'
import { settings } from './settings'

/** After so many milliseconds without an answer a request has failed. */
const timeout = 30_000
const uploadTimeout = 180_000

/** What a phone sends for longer than a moment: forms with files, and pictures inside a text. */
const isUpload = (body: unknown) => body instanceof FormData || (typeof body === 'string' && body.length > 100_000)

/** The one client of the back end. Its headers are added by the start-up steps that own them. */
export const http = axios.create({
  baseURL: settings.apiHost,
  withXSRFToken: false,
  timeout,
  parseReviver,
  transformRequest: [...[axios.defaults.transformRequest!].flat(), function (body) {
    if (isUpload(body)) this.timeout = uploadTimeout
    return body
  }],
})

let underWay = 0
const count = <T>(by: number, then: (passed: T) => T | Promise<T>) => (passed: T) => {
  underWay += by
  return then(passed)
}
http.interceptors.request.use(count(1, config => config))

/**
 * Fails when a web page arrives instead of data, as from a server under maintenance. The error has no response, like
 * that of a lost connection: the request may have been carried out.
 */
function refuseWebPage(response: AxiosResponse<unknown>) {
  const { data, config, request } = response
  const isWebPage = data instanceof Blob ? data.type.startsWith('text/html') : typeof data === 'string' && data.trimStart().startsWith('<')
  if (isWebPage) throw new AxiosError('The response is a web page', AxiosError.ERR_BAD_RESPONSE, config, request)
  return response
}
http.interceptors.response.use(count(-1, refuseWebPage), count(-1, error => Promise.reject(error)))

/** Resolves when no question has been under way for a moment: the answer to one often asks the next. */
export async function networkIdle() {
  for (let calm = 0; calm < 3; calm = underWay ? 0 : calm + 1) await new Promise(done => setTimeout(done, 100))
}

export interface FailureBody {
  message?: string
  errors?: Record<string, string[]>
}

/** The body of a refused request, or undefined when there was no answer at all. */
export function failureBody(error: unknown): FailureBody | undefined {
  if (!isAxiosError(error) || !error.response) return
  return typeof error.response.data === 'object' && error.response.data !== null ? error.response.data : {}
}

export const failureStatus = (error: unknown) => (isAxiosError(error) ? error.response?.status : undefined)

/** The token that a failed request carried. */
export const sentToken = (error: unknown) => (isAxiosError(error) ? error.config?.headers.Authorization as string | undefined : undefined)

/** Sends a failed request once more, with the token of by then. */
export function resend(error: unknown) {
  if (!isAxiosError(error) || !error.config) throw error
  error.config.headers.delete('Authorization')
  return http.request(error.config)
}

/** The back end answered and did not do what was asked. After any other failure it may have been done. */
export function isRefusal(error: unknown) {
  const status = failureStatus(error)
  return status !== undefined && status < 500
}

/** Why the back end refused, as it says itself; `otherwise` when it gives no reason or no answer. */
export const reasonOf = (error: unknown, otherwise = 'Došlo je do greške, pokušajte ponovno') =>
  (isRefusal(error) && failureBody(error)?.message) || otherwise

/** A validation failure as one text a field. */
export function fieldErrors(error: unknown): Record<string, string> {
  return Object.fromEntries(
    Object.entries(failureBody(error)?.errors ?? {}).map(([field, messages]) => [field, messages.join(', ')]),
  )
}
