import type { Call } from './call'

type Handler = (call: Call) => unknown

interface Route {
  method: string
  parts: string[]
  /** Whether users who aren't signed in may send this request. */
  visitors: (call: Call) => boolean
  handle: Handler
}

const registered: Route[] = []

/** Sorts fixed path parts before parameters: "user/me" before "user/:id". */
const fixedFirst = (a: Route, b: Route) => {
  const difference = a.parts.findIndex((part, i) => part.startsWith(':') !== b.parts[i]?.startsWith(':'))
  return difference < 0 ? 0 : a.parts[difference]!.startsWith(':') ? 1 : -1
}

export function addRoute(method: string, path: string, work: Handler, visitors: Route['visitors'] = () => false) {
  registered.push({ method, parts: path.split('/'), visitors, handle: work })
}

/** Adds routes such as "GET v2/league/:id/strength". The return value is the response body; without one the status is 204. */
export function routes(table: Record<string, Handler>) {
  for (const [name, handle] of Object.entries(table)) addRoute(...(name.split(' ') as [string, string]), handle)
}

/** Adds routes that work without a sign-in. */
export function publicRoutes(table: Record<string, Handler>) {
  for (const [name, work] of Object.entries(table)) addRoute(...(name.split(' ') as [string, string]), work, () => true)
}

export function findRoute(method: string, path: string) {
  const parts = path.split('/').filter(Boolean).map(decodeURIComponent)
  const fits = (route: Route) =>
    route.method === method && route.parts.length === parts.length &&
    route.parts.every((part, i) => part.startsWith(':') || part === parts[i])
  const [route] = registered.filter(fits).sort(fixedFirst)
  if (!route) return
  const values = route.parts.flatMap((part, i) => (part.startsWith(':') ? [[part.slice(1), parts[i]!]] : []))
  return { route, values: Object.fromEntries(values) as Record<string, string> }
}
