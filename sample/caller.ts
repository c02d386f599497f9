import { tokenFor } from './identity'
import { handleRequest } from './server'

interface Options {
  json?: unknown
  form?: Record<string, string | Blob>
  headers?: Record<string, string>
}

/** Returns a function that sends requests to the service for a user, or without a sign-in. For tests: it needs no server. */
export const as = (userId?: number) => async (line: string, { json, form, headers = {} }: Options = {}) => {
  const [method, path] = line.split(' ')
  let body: BodyInit | undefined
  if (form) {
    body = new FormData()
    for (const [name, value] of Object.entries(form)) body.append(name, value)
  } else if (json !== undefined) body = JSON.stringify(json)

  const response = await handleRequest(new Request(`http://localhost/${path}`, {
    method,
    body,
    headers: { ...(json !== undefined && { 'Content-Type': 'application/json' }), ...(userId && { Authorization: `Bearer ${tokenFor(userId)}` }), ...headers },
  }))
  const text = await response.text()
  return { status: response.status, data: text && JSON.parse(text) }
}

export const visitor = as()
