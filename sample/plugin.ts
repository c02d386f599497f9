/*
 * Lets Vite's server answer for the sample back end. When a development or preview server starts,
 * the back end is loaded and attached twice: as middleware, which converts Node's request to a
 * `Request` and writes the result back, and as a listener for WebSocket upgrades. Requests for
 * other paths go on to Vite.
 */
import type { IncomingMessage, Server } from 'node:http'
import { fileURLToPath } from 'node:url'
import { runnerImport, type Connect, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import { WebSocketServer } from 'ws'

/**
 * Only a type: the module itself is loaded when a server starts, not when this plugin is imported.
 */
type BackEnd = typeof import('./server')

async function toRequest(message: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of message) chunks.push(chunk)
  const headers = new Headers()
  for (const [name, value] of Object.entries(message.headers)) headers.set(name, String(value))
  // `Request` refuses a body for GET and HEAD, so an empty one must be null and not an empty
  // buffer.
  return new Request(`http://${message.headers.host ?? 'localhost'}${message.url}`, {
    method: message.method,
    headers,
    body: chunks.length ? Buffer.concat(chunks) : null,
  })
}

const middleware = ({ handleRequest, isBackEndPath }: BackEnd): Connect.NextHandleFunction => (message, response, next) => {
  // The query is cut off first, so that only the path decides.
  if (!isBackEndPath(message.method ?? 'GET', (message.url ?? '/').replace(/\?.*/s, ''))) return next()
  toRequest(message)
    .then(handleRequest)
    .then(async ({ status, headers, body }) => {
      const bytes = Buffer.from(await new Response(body).arrayBuffer())
      response.writeHead(status, Object.fromEntries(headers)).end(bytes)
    })
    .catch(next)
}

/** Serves live events over WebSocket on the same port. Ignores other WebSocket connections, such as Vite's live reload. */
function serveChannels({ connect }: BackEnd, server: Server) {
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (message, socket, head) => {
    if (!message.url?.startsWith('/app/')) return
    sockets.handleUpgrade(message, socket, head, client => {
      const { receive, close } = connect(text => client.send(text), `http://${message.headers.host}`)
      client.on('message', data => receive(String(data)))
      client.on('close', close)
    })
  })
}

async function serve({ middlewares, httpServer }: ViteDevServer | PreviewServer) {
  const { module } = await runnerImport<BackEnd>(fileURLToPath(new URL('./server.ts', import.meta.url)))
  middlewares.use(middleware(module))
  // Vite has no HTTP server of its own in middleware mode; live events are then left out.
  if (httpServer) serveChannels(module, httpServer as Server)
}

/** Runs the sample back end inside Vite's server, in development and preview. It isn't part of a build. */
export const sampleBackEnd = (): Plugin => ({
  name: 'sample-back-end',
  configureServer: serve,
  configurePreviewServer: serve,
})
