import axios, { AxiosError, isAxiosError, type AxiosResponse } from 'axios'
import { parseReviver } from './responseFields'
import { settings } from './settings'

/** Milliseconds. */
const timeout = 30_000
const uploadTimeout = 180_000

/** Whether a request needs more time: forms with files, and texts that contain pictures. */
const isUpload = (body: unknown) => body instanceof FormData || (typeof body === 'string' && body.length > 100_000)

/** Sends all requests to the back end. `plugins/requestHeaders` and the auth store add the headers. */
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

let pendingRequests = 0
const count = <T>(change: number, next: (value: T) => T | Promise<T>) => (value: T) => {
  pendingRequests += change
  return next(value)
}
http.interceptors.request.use(count(1, config => config))

/**
 * Fails if the response is a web page instead of data, such as from a server under maintenance. The error has no
 * response, like that of a lost connection: the request may have been carried out.
 */
function refuseWebPage(response: AxiosResponse<unknown>) {
  const { data, config, request } = response
  const isWebPage = data instanceof Blob ? data.type.startsWith('text/html') : typeof data === 'string' && data.trimStart().startsWith('<')
  if (isWebPage) throw new AxiosError('The response is a web page', AxiosError.ERR_BAD_RESPONSE, config, request)
  return response
}
http.interceptors.response.use(count(-1, refuseWebPage), count(-1, error => Promise.reject(error)))

/** Resolves after 300 ms without a pending request. It waits, since a response often causes the next request. */
export async function networkIdle() {
  for (let idle = 0; idle < 3; idle = pendingRequests ? 0 : idle + 1) await new Promise(done => setTimeout(done, 100))
}

export interface FailureBody {
  message?: string
  errors?: Record<string, string[]>
}

/** The response body of a failed request; undefined without a response. */
export function failureBody(error: unknown): FailureBody | undefined {
  if (!isAxiosError(error) || !error.response) return
  return typeof error.response.data === 'object' && error.response.data !== null ? error.response.data : {}
}

export const failureStatus = (error: unknown) => (isAxiosError(error) ? error.response?.status : undefined)

/** The `Authorization` header of a failed request. */
export const sentToken = (error: unknown) => (isAxiosError(error) ? error.config?.headers.Authorization as string | undefined : undefined)

/** Sends a failed request again, with the current token. */
export function resend(error: unknown) {
  if (!isAxiosError(error) || !error.config) throw error
  error.config.headers.delete('Authorization')
  return http.request(error.config)
}

/** Whether the back end has refused a request. After other failures, the request may have been carried out. */
export function isRefusal(error: unknown) {
  const status = failureStatus(error)
  return status !== undefined && status < 500
}

/**
 * Whether a request for data may succeed later. `status` is that of its failure: undefined without a response, 429 after
 * too many requests.
 */
export const isTemporary = (status: number | undefined) => status === undefined || status === 429 || status >= 500

/** The back end's reason for a refusal, or `otherwise` if there is none. */
export const reasonOf = (error: unknown, otherwise = 'Došlo je do greške, pokušajte ponovno') =>
  (isRefusal(error) && failureBody(error)?.message) || otherwise

/** The messages of a validation error, one text per field. */
export function fieldErrors(error: unknown): Record<string, string> {
  return Object.fromEntries(
    Object.entries(failureBody(error)?.errors ?? {}).map(([field, messages]) => [field, messages.join(', ')]),
  )
}
