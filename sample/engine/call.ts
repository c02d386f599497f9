import { isAdministrator, isMember, isOperator, isStaff } from '../rights'
import { languageOf } from '../texts'
import type { UserRow } from '../tables/accounts'
import type { Body } from './body'
import { fail } from './failure'

/** The relations to include, by name. The value holds their own includes: `include=games.players`. */
type Includes = Map<string, Includes>

function readIncludes(text: string): Includes {
  const includes: Includes = new Map()
  for (const path of text.split(',').filter(Boolean)) {
    let level = includes
    for (const name of path.split('.')) {
      if (!level.has(name)) level.set(name, new Map())
      level = level.get(name)!
    }
  }
  return includes
}

export interface Caller {
  user: UserRow | undefined
  /** The current club, or the portal if no club is selected. */
  clubId: number
  hasClub: boolean
  /** Host name of the page that sent the request. Phone builds send their club's id instead. */
  pageHost: string | undefined
}

/** A request, with its user, club and query. */
export class Call {
  readonly origin: string
  readonly language: string
  readonly user: UserRow | undefined
  readonly clubId: number
  readonly hasClub: boolean
  readonly pageHost: string | undefined
  filters: Record<string, string> = {}
  /** All other query parameters. */
  readonly params: Record<string, string> = {}
  readonly sort: string[]
  readonly page: number | undefined
  readonly limit: number | undefined
  includes: Includes
  private nested = new Map<string, Call>()
  private readonly cache = new Map<string, unknown>()

  constructor(
    readonly request: Request,
    readonly method: string,
    readonly body: Body,
    /** Values of the path parameters, such as ":id". */
    readonly path: Record<string, string>,
    caller: Caller,
  ) {
    const url = new URL(request.url)
    this.origin = url.origin
    this.language = languageOf(request)
    this.user = caller.user
    this.clubId = caller.clubId
    this.hasClub = caller.hasClub
    this.pageHost = caller.pageHost
    const { include = '', sort = '', page, limit, ...others } = Object.fromEntries(url.searchParams)
    for (const [key, value] of Object.entries(others)) {
      const filter = /^filter\[(.+)\]$/.exec(key)?.[1]
      if (filter) this.filters[filter.replaceAll('][', '.')] = value
      else this.params[key] = value
    }
    this.includes = readIncludes(include)
    this.sort = sort.split(',').filter(Boolean)
    this.page = Number(page) > 0 ? Math.floor(Number(page)) : undefined
    this.limit = Number(limit) > 0 ? Math.floor(Number(limit)) : undefined
  }

  /** The signed-in user; 401 for visitors. */
  get me(): UserRow {
    return this.user ?? fail(401, 'Unauthenticated')
  }

  id(name = 'id') {
    return Number(this.path[name])
  }

  isMe(userId: number | null | undefined) {
    return this.user !== undefined && this.user.id === userId
  }

  get isOperator() {
    return isOperator(this.user)
  }

  isAdministrator(clubId = this.clubId) {
    return isAdministrator(this.user, clubId)
  }

  isStaff(clubId = this.clubId) {
    return isStaff(this.user, clubId)
  }

  isMember(clubId = this.clubId) {
    return isMember(this.user, clubId)
  }

  /** The same call for an included record: `includes` holds only what follows the record's name. */
  forInclude(name: string): Call {
    let call = this.nested.get(name)
    if (!call) {
      call = Object.create(this) as Call
      call.includes = this.includes.get(name) ?? new Map()
      call.nested = new Map()
      this.nested.set(name, call)
    }
    return call
  }

  /** The same call with further includes. */
  withIncludes(...names: string[]): Call {
    const call = Object.create(this) as Call
    call.includes = new Map([...readIncludes(names.join(',')), ...this.includes])
    call.nested = new Map()
    return call
  }

  /** The same call without a user, for data that is published to all. */
  asVisitor(): Call {
    const call = Object.create(this, { user: { value: undefined } }) as Call
    call.nested = new Map()
    return call
  }

  /** The same call with other filters, such as those stored in a message to selected members. */
  withFilters(filters: Record<string, string>): Call {
    return Object.assign(Object.create(this) as Call, { filters })
  }

  /** The same call with another body, to create several records in one request. */
  withBody(body: Body): Call {
    return Object.assign(Object.create(this) as Call, { body })
  }

  /** Computes a value once per request, such as a ranking that every row of a list needs. */
  cached<T>(key: string, work: () => T): T {
    if (!this.cache.has(key)) this.cache.set(key, work())
    return this.cache.get(key) as T
  }
}
