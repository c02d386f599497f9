import { http } from '@/app/http'
import type { BaseModel, ModelClass } from './BaseModel'

type Plain = string | number | boolean | null
type Extra = Plain | undefined | readonly Plain[] | { [key: string]: Plain }

export interface ListMeta {
  total: number
  last_page: number
  sum?: number
  order_totals?: number
}

/** One page of a list. A list without paging is a single page. */
export interface Page<T> {
  data: T[]
  meta: ListMeta
}

const encode = (value: Plain) => (value === null ? '' : encodeURIComponent(String(value)).replace(/%2C/g, ','))

function wholeNumber(value: number) {
  if (!Number.isInteger(value)) throw new TypeError(`${value} is not a whole number`)
  return value
}

const isRecord = (body: unknown): body is object => typeof body === 'object' && body !== null

function requireData(body: unknown): asserts body is object {
  if (!isRecord(body)) throw new TypeError('The response has no data')
}

/** A request for records of one resource. Methods can be chained; a second call of the same method replaces the first. */
export class Query<T extends BaseModel> {
  private relations: string[] = []
  private filters = new Map<string, string>()
  private sort: string[] = []
  private pageNumber?: number
  private pageSize?: number
  private extra: Record<string, Extra> = {}
  private endsEmpty = false
  private isAction = false

  constructor(private readonly model: ModelClass<T>, private path = `v2/${model.resource}`) {}

  include(...relations: string[]) {
    this.relations = relations
    return this
  }

  where(key: string | string[], value: Plain) {
    if (value === undefined || typeof value === 'object' && value !== null) throw new TypeError(`No plain value for the filter ${key}`)
    this.filters.set([key].flat().map(part => `[${part}]`).join(''), encode(value))
    return this
  }

  whereIn(key: string, values: readonly Plain[]) {
    if (!Array.isArray(values)) throw new TypeError(`No list for the filter ${key}`)
    this.filters.set(`[${key}]`, values.map(encode).join(','))
    return this
  }

  orderBy(...fields: string[]) {
    this.sort = fields
    return this
  }

  page(page: number) {
    this.pageNumber = wholeNumber(page)
    return this
  }

  limit(limit: number) {
    this.pageSize = wholeNumber(limit)
    return this
  }

  params(extra: Record<string, Extra>) {
    this.extra = extra
    return this
  }

  /** For lists without a page count: the first empty page is the last. */
  openEnded() {
    this.endsEmpty = true
    return this
  }

  /** Sets another path below v2, such as a record and the name of an action. */
  custom(...parts: (string | BaseModel)[]) {
    this.isAction = true
    this.path = ['v2', ...parts.map(part => (typeof part === 'string' ? part.replace(/^\/+/, '') : part.pathSegment()))].join('/')
    return this
  }

  url(id?: number | string) {
    const parts = [
      this.relations.length && `include=${this.relations.join(',')}`,
      ...[...this.filters].map(([key, value]) => `filter${key}=${value}`),
      this.sort.length && `sort=${this.sort.join(',')}`,
      this.pageNumber !== undefined && `page=${this.pageNumber}`,
      this.pageSize !== undefined && `limit=${this.pageSize}`,
      ...Object.entries(this.extra).flatMap(([key, value]) => {
        if (value === undefined) return []
        if (Array.isArray(value)) return `${key}=${value.map(encode).join(',')}`
        if (typeof value === 'object' && value !== null) {
          return Object.entries(value).map(([sub, item]) => `${key}[${sub}]=${encode(item)}`)
        }
        return `${key}=${encode(value as Plain)}`
      }),
    ].filter(Boolean)
    const path = id === undefined ? this.path : `${this.path}/${encodeURIComponent(id)}`
    return parts.length ? `${path}?${parts.join('&')}` : path
  }

  async get(): Promise<Page<T>> {
    const { data: body } = await http.get(this.url())
    // Actions may return nothing, or a text. Elsewhere a body without data is an error: an empty list would tell the
    // user that nothing exists.
    if (!this.isAction) requireData(body)
    const rows = [Array.isArray(body) ? body : body?.data ?? body].flat().filter(isRecord)
    return {
      data: rows.map(row => new this.model(row)),
      meta: { total: rows.length, last_page: this.endsEmpty && rows.length ? this.pageNumber! + 1 : 1, ...body?.meta },
    }
  }

  async all() {
    return (await this.get()).data
  }

  async find(id: number | string): Promise<T> {
    const { data } = await http.get(this.url(id))
    requireData(data)
    return new this.model(data)
  }
}
