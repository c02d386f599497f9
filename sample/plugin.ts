import type { IncomingMessage, Server } from 'node:http'
import type { Connect, Plugin, PreviewServer, ViteDevServer } from 'vite'
import { WebSocketServer } from 'ws'
import { connect } from './realtime'
import { answer, isOurs } from './server'

async function toRequest(message: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of message) chunks.push(chunk)
  const headers = new Headers()
  for (const [name, value] of Object.entries(message.headers)) headers.set(name, String(value))
  return new Request(new URL(message.url ?? '/', `http://${message.headers.host ?? 'localhost'}`), {
    method: message.method,
    headers,
    body: chunks.length ? Buffer.concat(chunks) : null,
  })
}

const middleware: Connect.NextHandleFunction = (message, response, next) => {
  if (!isOurs(message.method ?? 'GET', (message.url ?? '/').replace(/\?.*/s, ''))) return next()
  toRequest(message)
    .then(answer)
    .then(async ({ status, headers, body }) => {
      response.writeHead(status, Object.fromEntries(headers))
      response.end(Buffer.from(await new Response(body).arrayBuffer()))
    })
    .catch(next)
}

function realtime(server: Server) {
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (message, socket, head) => {
    if (!message.url?.startsWith('/app/')) return
    sockets.handleUpgrade(message, socket, head, client => {
      const { receive, end } = connect(text => client.send(text), `http://${message.headers.host}`)
      client.on('message', data => receive(String(data)))
      client.on('close', end)
    })
  })
}

function serve({ middlewares, httpServer }: ViteDevServer | PreviewServer) {
  middlewares.use(middleware)
  if (httpServer) realtime(httpServer as Server)
}

/** The sample back end on the server of the application itself, in development and preview; no build contains it. */
export const sampleBackEnd = (): Plugin => ({
  name: 'sample-back-end',
  configureServer: serve,
  configurePreviewServer: serve,
})
