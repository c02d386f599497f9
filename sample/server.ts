/*
 * Seeds the tables when the module loads, then answers requests to the sample back end. A
 * preflight is answered at once; another request is tried as a picture first and then as a route,
 * whose handler gets a call with the parsed body, the route's values and the user. Handlers return
 * data or a finished response, and what they throw becomes a JSON error. The CORS headers go on
 * last, so errors carry them too.
 */
import { toJson } from './engine/json'
import { readBody } from './engine/body'
import { Call } from './engine/call'
import { Failure } from './engine/failure'
import { findRoute } from './engine/routes'
import { confirmOverdue } from './matches'
import { pictureAt } from './pictures'
import { identify } from './identity'
import './resources'
import { languageOf } from './texts'
import { seedAll } from './seed'

export { connect } from './realtime'

seedAll()

const cors = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type, X-Club, X-Language',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Max-Age': '86400',
}

/** Whether the back end handles this path. Other paths below /admin are pages of the application. */
export const isBackEndPath = (method: string, path: string) =>
  /^\/(v2|images|files|sample|surfaces|oauth\/token|api\/status|broadcasting\/auth|club\/schedule)(\/|$)/.test(path) ||
  (['POST', 'PUT', 'OPTIONS'].includes(method) && /^\/admin\/court\//.test(path))

const json = (status: number, value: unknown, origin: string) =>
  new Response(toJson(value, origin), { status, headers: { 'Content-Type': 'application/json' } })

async function respond(request: Request, path: string): Promise<Response> {
  const { origin } = new URL(request.url)
  try {
    const picture = pictureAt(path)
    if (picture) return new Response(picture.bytes, { headers: { 'Content-Type': picture.type, 'Cache-Control': 'max-age=86400' } })

    // The body is read before the method is settled, because a POST whose body has `_method` set
    // to PUT is routed as a PUT.
    const body = await readBody(request)
    const method = request.method === 'POST' && body._method === 'PUT' ? 'PUT' : request.method
    const found = findRoute(method, path)
    if (!found) return json(404, { message: 'nemaPodataka' }, origin)
    const call = new Call(request, method, body, found.values, identify(request))
    if (!call.user && !found.route.visitors(call)) return json(401, { message: 'Unauthenticated' }, origin)

    // Runs once the request has a route and may use it, and before the handler, which works on the
    // tables as this leaves them.
    confirmOverdue()
    const result = await found.route.handle(call)
    if (result instanceof Response) return result
    // A handler that returns nothing gives 204 without a body; null still counts as a result and
    // gets 200.
    return result === undefined ? new Response(null, { status: 204 }) : json(200, result, origin)
  } catch (error) {
    if (error instanceof Failure) return json(error.status, error.in(languageOf(request)), origin)
    console.error(`${request.method} ${path}`, error)
    return json(500, { message: 'Server error' }, origin)
  }
}

/** Handles a request to the sample back end. */
export async function handleRequest(request: Request): Promise<Response> {
  const path = new URL(request.url).pathname
  const response = request.method === 'OPTIONS' ? new Response(null, { status: 204 }) : await respond(request, path)
  for (const [name, value] of Object.entries(cors)) response.headers.set(name, value)
  return response
}
