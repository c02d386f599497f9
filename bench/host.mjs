// Stands before the preview server and compresses as a real host would, keeping a record of what it sent.
import { createServer, request } from 'node:http'
import { connect } from 'node:net'
import { brotliCompressSync } from 'node:zlib'

const isText = type => /text|javascript|json|svg|manifest/.test(type)
const packed = new Map()

function pack(body) {
  const key = body.toString('latin1')
  if (!packed.has(key)) packed.set(key, brotliCompressSync(body))
  return packed.get(key)
}

export async function openHost(port, behind) {
  const sent = []
  const server = createServer((incoming, response) => {
    const headers = { ...incoming.headers, 'accept-encoding': 'identity' }
    const forwarded = request({ port: behind, path: incoming.url, method: incoming.method, headers }, async answer => {
      const chunks = []
      for await (const chunk of answer) chunks.push(chunk)
      const plain = Buffer.concat(chunks)
      const type = answer.headers['content-type'] ?? ''
      const body = isText(type) ? pack(plain) : plain
      const kept = { ...answer.headers, 'content-length': body.length }
      delete kept['transfer-encoding']
      if (isText(type)) kept['content-encoding'] = 'br'
      sent.push({ url: incoming.url, type, bytes: body.length })
      response.writeHead(answer.statusCode, kept).end(body)
    })
    forwarded.on('error', () => response.destroy())
    incoming.pipe(forwarded)
  })
  server.on('upgrade', ({ method, url, headers }, socket) => {
    const onward = connect(behind, 'localhost', () => {
      const lines = Object.entries(headers).map(([name, value]) => `${name}: ${value}`)
      onward.write([`${method} ${url} HTTP/1.1`, ...lines, '', ''].join('\r\n'))
      socket.pipe(onward).pipe(socket)
    })
    onward.on('error', () => socket.destroy())
    socket.on('error', () => onward.destroy())
  })
  await new Promise(done => server.listen(port, done))
  return { address: `http://localhost:${port}`, sent, close: () => server.close() }
}
