import { failureStatus, http } from '@/app/http'
import { Query } from './query'

export interface ModelClass<T extends BaseModel> {
  new (fields?: object): T
  resource: string
}

type Body = Record<string, unknown>

const parents = Symbol('parents')

const resourceOf = (record: BaseModel) => (record.constructor as ModelClass<BaseModel>).resource

/** The record in a response body. It may be wrapped in `data`; a body with an id is the record itself, even if it has a `data` field. */
const unwrapped = (body?: { id?: number; data?: object }) => (body?.id === undefined ? body?.data ?? body : body)

const holdsFile = (value: unknown) => [value].flat().some(item => item instanceof Blob)

/** The multipart form of a body: nested records as "key[child]", list items as "key[]" or, if `numbered`, as "key[0]". */
function formOf(body: Body, numbered = false) {
  const form = new FormData()
  const append = (key: string, value: unknown) => {
    if (value === undefined) return
    if (value === null) form.append(key, '')
    else if (value instanceof Blob) form.append(key, value)
    else if (value instanceof Date) form.append(key, value.toISOString())
    else if (Array.isArray(value) && !numbered) value.forEach(item => append(key.endsWith('[]') ? key : `${key}[]`, item))
    else if (typeof value === 'object') Object.entries(value).forEach(([child, item]) => append(`${key}[${child}]`, item))
    else form.append(key, String(value))
  }
  Object.entries(body).forEach(([key, value]) => append(key, value))
  return form
}

/**
 * A record of a back-end resource. Its fields have the names that the back end uses.
 * A record without an id is new; so is one with the id 0 or "".
 */
export class BaseModel {
  static resource = ''
  declare id?: number;
  declare [parents]: BaseModel[]

  constructor(fields: object = {}) {
    Object.defineProperty(this, parents, { value: [], writable: true, enumerable: false })
    Object.assign(this, fields)
  }

  static query<T extends BaseModel>(this: ModelClass<T>) {
    return new Query<T>(this)
  }

  static where<T extends BaseModel>(this: ModelClass<T>, ...filter: Parameters<Query<T>['where']>) {
    return new Query<T>(this).where(...filter)
  }

  static include<T extends BaseModel>(this: ModelClass<T>, ...relations: string[]) {
    return new Query<T>(this).include(...relations)
  }

  static find<T extends BaseModel>(this: ModelClass<T>, id: number | string) {
    return new Query<T>(this).find(id)
  }

  pathSegment() {
    return this.id ? `${resourceOf(this)}/${this.id}` : resourceOf(this)
  }

  /** Sets the parent records in the record's path: v2/<parent>/<id>/<resource>. */
  for(...records: BaseModel[]) {
    if (records.some(record => !record.id)) throw new TypeError(`A parent of ${resourceOf(this)} has no id`)
    this[parents] = records
    return this
  }

  /** The records of another resource that belong to this one. */
  related<T extends BaseModel>(model: ModelClass<T>) {
    if (!this.id) throw new TypeError(`${resourceOf(this)} has no id`)
    return new Query<T>(model, `v2/${this.pathSegment()}/${model.resource}`)
  }

  /** Runs an action of the back end on this record. */
  action(name: string) {
    return new Query(this.constructor as ModelClass<this>).custom(this, name).get()
  }

  endpoint() {
    return ['v2', ...this[parents].map(parent => parent.pathSegment()), this.pathSegment()].join('/')
  }

  /** Saves the whole record and returns the stored one. This record doesn't change. */
  async save(): Promise<this> {
    const body = { ...this } as Body
    const { data } = await http.request({
      method: this.id ? 'put' : 'post',
      url: this.endpoint(),
      data: Object.values(body).some(holdsFile) ? formOf(body) : body,
    })
    return new (this.constructor as ModelClass<this>)(unwrapped(data))
  }

  /**
   * Names of the file fields. `saveForm` sends a field empty if it contains the old file's link instead of a new file.
   * Both belong to the interface of models, although no screen uses them at present.
   */
  hasFiles(): string[] {
    return []
  }

  /** Saves the record as a form and copies the response into it. An update is sent as POST with `_method` "PUT". */
  async saveForm() {
    const body = { ...(this.id && { _method: 'PUT' }), ...this } as Body
    for (const name of this.hasFiles()) if (!holdsFile(body[name])) body[name] = ''
    const { data } = await http.post(this.endpoint(), formOf(body, true))
    return Object.assign(this, data)
  }

  /** Deletes the record. A 404 counts as success: an earlier request may have deleted it and lost its response. */
  async delete() {
    if (!this.id) throw new TypeError(`${resourceOf(this)} has no id`)
    await http.delete(this.endpoint()).catch(error => {
      if (failureStatus(error) !== 404) throw error
    })
  }

  /** Removes the record from its parent's collection. `role` is its role there. */
  async detach(role: 'player' | 'admin' | 'freeze') {
    await http.delete(this.endpoint(), { data: { ...this, [role]: true } })
  }

  async attach(body: Body) {
    const { data } = await http.post(this.endpoint(), Object.values(body).some(holdsFile) ? formOf(body) : body)
    return data as unknown
  }
}
