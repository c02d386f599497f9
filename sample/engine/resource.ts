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
  /** Below v2/: "product", or "club/:club_id/membership", where the record's field `club_id` holds the parent's id. */
  paths: string[]
  table: Table<R>
  /** The fields that always come; without it the record as it is stored. */
  show?: (row: R, call: Call) => object
  /** What comes when included. `call` holds the includes after the dot: hand it to `show`. */
  include?: Record<string, (row: R, call: Call) => unknown>
  /** Fields that come with a parameter of the query. */
  params?: Record<string, (row: R, call: Call) => object>

  /** The rows that lists choose from; without it those of the current club or of the filter `club`. */
  rows?: (call: Call) => R[]
  everyClub?: boolean
  filter?: Record<string, Filter<R>>
  sort?: Record<string, (row: R, call: Call) => Comparable>
  /** The order without a sort, written like one; newest first by itself. */
  order?: string
  /** Lists come all at once when neither page nor limit is sent. */
  unpaged?: boolean | ((call: Call) => boolean)
  /** Rows on a page unless the query says otherwise. */
  pageSize?: number
  /** Lists are plain arrays, all at once too. */
  plainArray?: boolean | ((call: Call) => boolean)
  /** Further figures about all matching rows. */
  meta?: (rows: R[], call: Call) => object
  /** Figures that come in place of the rows, where the query asks for them. */
  figures?: (call: Call) => object[] | undefined

  /** Answers to calls without a sign-in. */
  visitors?: (call: Call) => boolean
  /** Who reads a record: 403 for others, and lists leave it out. */
  readers?: Rule<R>
  /** Who may write what; a way of writing that isn't named doesn't exist. */
  may?: { create?: (row: R, call: Call) => boolean; update?: Rule<R>; delete?: Rule<R> }
  /** What bodies set. */
  fields?: { [K in keyof R]?: Field<R[K]> }
  required?: (keyof R & string)[]
  /** A new record before the body is read. */
  defaults?: (call: Call) => Omit<R, 'id'>
  check?: (row: R, call: Call) => FieldErrors
  /** What happens around a write, or instead of it: `save` stores what the body and `changes` say. */
  create?: (save: (changes?: Partial<R>) => R, call: Call) => R
  update?: (row: R, save: (changes?: Partial<R>) => void, call: Call) => void
  delete?: (row: R, remove: () => void, call: Call) => void
  /** GET <path>/<id>/<name>, which changes data; answers the record unless it returns something. */
  actions?: Record<string, (row: R, call: Call) => unknown>
}

const clubOf = (row: object, call: Call) => ('club_id' in row && typeof row.club_id === 'number' ? row.club_id : call.clubId)
export const administrators = (row: object, call: Call) => call.isAdministrator(clubOf(row, call))
export const staff = (row: object, call: Call) => call.isStaff(clubOf(row, call))
export const signedInUsers = (_row: object, call: Call) => call.user !== undefined

/** A record as the client gets it, with what the call includes. */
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

/** Adds to another area's resource what only this area knows. */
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

/** All rows that the call's filters leave, sorted. */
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

/** The page of a list that the call asks for. */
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

/** 403, and 401 for visitors. */
const requireRight = (allowed: boolean, call: Call) => allowed || (call.me && fail(403, 'nematePravoNaOvuRadnju'))

/** The record of the path, which has to stand under the path's parent. */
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

/** Puts a resource on its paths. */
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
