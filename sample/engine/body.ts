import { fail } from './failure'

export type Body = Record<string, unknown>

/** A file of a multipart body. */
export class Upload {
  constructor(readonly name: string, readonly type: string, readonly bytes: Uint8Array<ArrayBuffer>) {}
}

const isRecord = (value: unknown): value is Body =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Upload)

/** Sets a nested form value such as "a[b][]" or "a[0][b]". `withLists` then turns objects with numeric keys into arrays. */
function setNested(body: Body, name: string, value: unknown) {
  const keys = [...name.matchAll(/[^[\]]+|\[\]/g)].map(([key]) => key)
  const last = keys.pop()
  if (last === undefined) return
  let target = body
  for (const key of keys) {
    if (!isRecord(target[key])) target[key] = Object.create(null)
    target = target[key] as Body
  }
  target[last === '[]' ? Object.keys(target).length : last] = value
}

function withLists(value: unknown): unknown {
  if (!isRecord(value)) return value
  const entries = Object.entries(value).map(([key, item]) => [key, withLists(item)] as const)
  const isList = entries.length > 0 && entries.every(([key]) => /^\d+$/.test(key))
  return isList ? entries.map(([, item]) => item) : Object.fromEntries(entries)
}

export async function readBody(request: Request): Promise<Body> {
  const type = request.headers.get('content-type') ?? ''
  if (/^multipart\/form-data|^application\/x-www-form-urlencoded/.test(type)) {
    const body: Body = Object.create(null)
    for (const [name, value] of await request.formData()) {
      setNested(body, name, typeof value === 'string' ? value : new Upload(value.name, value.type, new Uint8Array(await value.arrayBuffer())))
    }
    return Object.fromEntries(Object.entries(body).map(([key, value]) => [key, withLists(value)]))
  }
  const text = await request.text()
  if (!text) return {}
  try {
    const body: unknown = JSON.parse(text)
    return isRecord(body) ? body : {}
  } catch {
    return fail(400, 'The body is no valid JSON')
  }
}

/** Reads an id that was sent as a number or as a record: 3 or { id: 3 }. null for "" and {}. */
export function idOf(value: unknown): number | null {
  const id = Number(isRecord(value) ? value.id : value || NaN)
  return Number.isInteger(id) && id > 0 ? id : null
}

/** Reads a list of ids or records. Skips empty and repeated ones. */
export const idsOf = (value: unknown): number[] =>
  [...new Set((Array.isArray(value) ? value : []).map(idOf).filter(id => id !== null))]
