import type { Body } from './body'
import type { Call } from './call'
import { fail, failOnErrors, type FieldErrors } from './failure'
import type { Field } from './fields'
import { anyOf, type Filter } from './filters'
import { addRoute } from './routes'
import type { Row, Table } from './table'

type Comparable = string | number | boolean | null | undefined
type Rule<R> = (row: R, call: Call) => boolean

export interface Resource<R extends Row> {
  /** The API paths without "v2/": "product", or "club/:club_id/membership", where the record's field `club_id` holds the parent's id. */
  paths: string[]
  table: Table<R>
  /** The fields of every response. Default: the stored row. */
  show?: (row: R, call: Call) => object
  /** Further fields, returned if the query includes them. Pass `call` on to `show`: it holds the nested includes. */
  include?: Record<string, (row: R, call: Call) => unknown>
  /** Further fields, returned if the query has this parameter. */
  params?: Record<string, (row: R, call: Call) => object>

  /** The rows that a list filters. Default: those of the current club, or of the club in the filter `club`. */
  rows?: (call: Call) => R[]
  /** Lists contain the rows of all clubs. */
  everyClub?: boolean
  filter?: Record<string, Filter<R>>
  sort?: Record<string, (row: R, call: Call) => Comparable>
  /** The order of lists without `sort`, in the same format: "name,-id". Default: newest first. */
  order?: string
  /** Lists contain all rows if the query has neither `page` nor `limit`. */
  unpaged?: boolean | ((call: Call) => boolean)
  /** Rows per page if the query has no `limit`. Default: 20. */
  pageSize?: number
  /** Lists are plain arrays without `meta`, and unpaged. */
  plainArray?: boolean | ((call: Call) => boolean)
  /** Further `meta` fields, computed from all matching rows. */
  meta?: (rows: R[], call: Call) => object
  /** Statistics to return instead of the rows; undefined if the query doesn't request them. */
  figures?: (call: Call) => object[] | undefined

  /** Whether users who aren't signed in may send this request. Default: no. */
  visitors?: (call: Call) => boolean
  /** Whether the user may read a row. If not, the response is 403, and lists leave the row out. */
  readers?: Rule<R>
  /** Whether the user may write a row. Without a rule the route doesn't exist. */
  may?: { create?: (row: R, call: Call) => boolean; update?: Rule<R>; delete?: Rule<R> }
  /** The fields that request bodies may set. */
  fields?: { [K in keyof R]?: Field<R[K]> }
  required?: (keyof R & string)[]
  /** The initial values of a new row, which the body then changes. */
  defaults?: (call: Call) => Omit<R, 'id'>
  check?: (row: R, call: Call) => FieldErrors
  /** Code that runs before, after or instead of a write. `save` stores the fields of the body, and `changes`. */
  create?: (save: (changes?: Partial<R>) => R, call: Call) => R
  update?: (row: R, save: (changes?: Partial<R>) => void, call: Call) => void
  delete?: (row: R, remove: () => void, call: Call) => void
  /**
   * Actions on a record: GET <path>/<id>/<name>. They change data although the method is GET. The response is the return
   * value, or else the record.
   */
  actions?: Record<string, (row: R, call: Call) => unknown>
}

const clubOf = (row: object, call: Call) => ('club_id' in row && typeof row.club_id === 'number' ? row.club_id : call.clubId)
export const administrators = (row: object, call: Call) => call.isAdministrator(clubOf(row, call))
export const staff = (row: object, call: Call) => call.isStaff(clubOf(row, call))
export const signedInUsers = (_row: object, call: Call) => call.user !== undefined

/** The response for a row, with its includes. */
export function show<R extends Row>(resource: Resource<R>, row: R, call: Call): object {
  const record: Body = { ...(resource.show ? resource.show(row, call) : row) }
  for (const name of call.includes.keys()) {
    const included = resource.include?.[name]?.(row, call.forInclude(name))
    if (included !== undefined) record[name] = included
  }
  for (const [name, fields] of Object.entries(resource.params ?? {})) {
    if (call.params[name]) Object.assign(record, fields(row, call))
  }
  return record
}

export const showAll = <R extends Row>(resource: Resource<R>, rows: R[], call: Call) => rows.map(row => show(resource, row, call))

/** Adds options to a resource of another area. */
export function extend<R extends Row>(resource: Resource<R>, more: Pick<Resource<R>, 'include' | 'params' | 'filter' | 'sort'>) {
  for (const key of ['include', 'params', 'filter', 'sort'] as const) {
    if (more[key]) resource[key] = { ...resource[key], ...more[key] } as never
  }
}

const alphabet = new Intl.Collator('hr', { numeric: true })

function compare(a: Comparable, b: Comparable) {
  if (typeof a === 'string' && typeof b === 'string') return alphabet.compare(a, b)
  return Number(a) - Number(b)
}

const isEmpty = (value: Comparable) => value === null || value === undefined || value === ''

function sorted<R extends Row>(resource: Resource<R>, rows: R[], call: Call) {
  const keys = (call.sort.length ? call.sort : (resource.order ?? '-created_at,-id').split(',')).map(key => {
    const name = key.replace(/^-/, '')
    const value = resource.sort?.[name] ?? (row => row[name as keyof R] as Comparable)
    return { value, direction: key.startsWith('-') ? -1 : 1 }
  })
  return rows
    .map(row => ({ row, values: keys.map(({ value }) => value(row, call)) }))
    .sort((a, b) => {
      for (const [i, { direction }] of keys.entries()) {
        const [first, second] = [a.values[i], b.values[i]]
        const order = Number(isEmpty(first)) - Number(isEmpty(second)) || (isEmpty(first) ? 0 : direction * compare(first, second))
        if (order) return order
      }
      return 0
    })
    .map(({ row }) => row)
}

/** All rows that match the call's filters, sorted. */
export function select<R extends Row>(resource: Resource<R>, call: Call): R[] {
  const filters: Record<string, Filter<R>> = { club: anyOf(row => clubOf(row, call)), ...resource.filter }
  const tests = Object.entries(call.filters)
    .filter(([name, value]) => value !== '' && Object.hasOwn(filters, name))
    .map(([name, value]) => filters[name]!(value, call))
  if (resource.readers) tests.push(row => resource.readers!(row, call))
  for (const [name, value] of Object.entries(call.path)) tests.push(row => String(row[name as keyof R]) === value)

  const currentClub = !resource.everyClub && !resource.rows && !call.filters.club && !('club_id' in call.path)
  if (currentClub) tests.push(row => clubOf(row, call) === call.clubId)
  return sorted(resource, (resource.rows?.(call) ?? resource.table.rows).filter(row => tests.every(test => test(row))), call)
}

/** The requested page of a list. */
export function list<R extends Row>(resource: Resource<R>, call: Call) {
  const figures = resource.figures?.(call)
  if (figures) return figures
  const matching = select(resource, call)
  const isPlain = typeof resource.plainArray === 'function' ? resource.plainArray(call) : resource.plainArray
  const isUnpaged = (isPlain || (typeof resource.unpaged === 'function' ? resource.unpaged(call) : resource.unpaged)) && !call.page && !call.limit
  const limit = isUnpaged ? Math.max(matching.length, 1) : call.limit ?? resource.pageSize ?? 20
  const start = ((call.page ?? 1) - 1) * limit
  const data = showAll(resource, matching.slice(start, start + limit), call)
  if (isPlain) return data
  const meta = { total: matching.length, last_page: Math.max(Math.ceil(matching.length / limit), 1) }
  return { data, meta: { ...meta, ...resource.meta?.(matching, call) } }
}

function readFields<R extends Row>(resource: Resource<R>, call: Call, stored?: R): Partial<R> {
  const changes: Partial<R> = {}
  for (const key of Object.keys(resource.fields ?? {}) as (keyof R & string)[]) {
    const value = resource.fields![key]!(call.body, key, stored?.[key])
    if (value !== undefined) changes[key] = value
  }
  return changes
}

function validate<R extends Row>(resource: Resource<R>, row: R, call: Call) {
  const missing = (resource.required ?? []).filter(key => row[key] === null || String(row[key] ?? '').trim() === '')
  const errors = { ...Object.fromEntries(missing.map(key => [key, [{ hr: 'Ovaj podatak nedostaje.', en: 'This is missing.' }]])), ...resource.check?.(row, call) }
  if (missing.length) fail(422, 'Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno', errors)
  failOnErrors(errors)
}

/** Fails with 403 if the user lacks the right, and with 401 without a sign-in. */
function requireRight(allowed: boolean, call: Call) {
  if (allowed) return
  if (!call.user) fail(401, 'Unauthenticated')
  fail(403, 'nematePravoNaOvuRadnju')
}

/** The row with the path's id. 404 if it doesn't belong to the parent in the path. */
function rowOf<R extends Row>(resource: Resource<R>, call: Call): R {
  const row = resource.table.need(call.id())
  const belongsToParent = Object.entries(call.path).every(([name, value]) => String(row[name as keyof R]) === value)
  return belongsToParent ? row : fail(404, 'nemaPodataka')
}

export function create<R extends Row>(resource: Resource<R>, call: Call) {
  const parents = Object.fromEntries(Object.entries(call.path).map(([key, value]) => [key, Number(value)]))
  const newRow = { ...resource.defaults?.(call), ...readFields(resource, call), ...parents } as unknown as R
  requireRight(resource.may!.create!(newRow, call), call)
  const save = (changes?: Partial<R>) => {
    const row = { ...newRow, ...changes }
    validate(resource, row, call)
    return resource.table.add(row)
  }
  return show(resource, resource.create ? resource.create(save, call) : save(), call)
}

export function update<R extends Row>(resource: Resource<R>, call: Call) {
  const row = rowOf(resource, call)
  requireRight(resource.may!.update!(row, call), call)
  const save = (more?: Partial<R>) => {
    const changes = { ...readFields(resource, call, row), ...more }
    validate(resource, { ...row, ...changes }, call)
    Object.assign(row, changes)
  }
  if (resource.update) resource.update(row, save, call)
  else save()
  return show(resource, row, call)
}

function remove<R extends Row>(resource: Resource<R>, call: Call) {
  const row = rowOf(resource, call)
  requireRight(resource.may!.delete!(row, call), call)
  const removeRow = () => resource.table.remove(row.id)
  if (resource.delete) resource.delete(row, removeRow, call)
  else removeRow()
}

function find<R extends Row>(resource: Resource<R>, call: Call) {
  const row = rowOf(resource, call)
  if (resource.readers) requireRight(resource.readers(row, call), call)
  return row
}

const tablesByPath = new Map<string, Table<Row>>()

/** Defines a resource: registers its routes on all its paths. */
export function resource<R extends Row>(definition: Resource<R>): Resource<R> {
  const { visitors, may } = definition
  for (const path of definition.paths) {
    const [, parent, parentId] = /^(\w+)\/:(\w+)\//.exec(path) ?? []
    if (!parent) tablesByPath.set(path, definition.table as unknown as Table<Row>)
    const add = (method: string, end: string, work: (call: Call) => unknown) =>
      addRoute(method, `v2/${path}${end}`, call => {
        if (parent) tablesByPath.get(parent)?.need(call.id(parentId))
        return work(call)
      }, visitors)

    add('GET', '', call => list(definition, call))
    add('GET', '/:id', call => show(definition, find(definition, call), call))
    if (may?.create) add('POST', '', call => create(definition, call))
    if (may?.update) add('PUT', '/:id', call => update(definition, call))
    if (may?.delete) add('DELETE', '/:id', call => remove(definition, call))
    for (const [name, action] of Object.entries(definition.actions ?? {})) {
      add('GET', `/:id/${name}`, call => {
        const row = find(definition, call)
        requireRight(call.user !== undefined, call)
        return action(row, call) ?? show(definition, row, call)
      })
    }
  }
  return definition
}
