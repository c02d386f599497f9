// A proxy in front of the preview server. Compresses files like a real host and records the sent bytes.
import { createServer, request } from 'node:http'
import { connect } from 'node:net'
import { brotliCompressSync } from 'node:zlib'

const isText = type => /text|javascript|json|svg|manifest/.test(type)
const compressed = new Map()

function compress(body) {
  // Latin-1 maps each byte to one character, so equal keys mean equal bytes. Repeated visits then
  // skip the slow compression.
  const key = body.toString('latin1')
  if (!compressed.has(key)) compressed.set(key, brotliCompressSync(body))
  return compressed.get(key)
}

export async function openHost(port, previewPort) {
  const sent = []
  const server = createServer((incoming, response) => {
    // Asks the preview server for uncompressed bodies, since text is compressed here.
    const headers = { ...incoming.headers, 'accept-encoding': 'identity' }
    const forwarded = request({ port: previewPort, path: incoming.url, method: incoming.method, headers }, async original => {
      const chunks = []
      for await (const chunk of original) chunks.push(chunk)
      const plain = Buffer.concat(chunks)
      const type = original.headers['content-type'] ?? ''
      const body = isText(type) ? compress(plain) : plain
      const sentHeaders = { ...original.headers, 'content-length': body.length }
      // The body is sent in one piece with a known length, and a chunked transfer header would
      // contradict `content-length`.
      delete sentHeaders['transfer-encoding']
      if (isText(type)) sentHeaders['content-encoding'] = 'br'
      // Counts the body as sent, after compression and without headers.
      sent.push({ url: incoming.url, type, bytes: body.length })
      response.writeHead(original.statusCode, sentHeaders).end(body)
    })
    forwarded.on('error', () => response.destroy())
    incoming.pipe(forwarded)
  })
  // Passes WebSocket connections through by repeating the handshake as raw text, then piping both
  // ways. These bytes aren't recorded in `sent`.
  server.on('upgrade', ({ method, url, headers }, socket) => {
    const onward = connect(previewPort, 'localhost', () => {
      const lines = Object.entries(headers).map(([name, value]) => `${name}: ${value}`)
      // The two empty strings produce the blank line that ends the request headers.
      onward.write([`${method} ${url} HTTP/1.1`, ...lines, '', ''].join('\r\n'))
      socket.pipe(onward).pipe(socket)
    })
    onward.on('error', () => socket.destroy())
    socket.on('error', () => onward.destroy())
  })
  // Resolves once the port accepts connections, so callers can load pages at once.
  await new Promise(done => server.listen(port, done))
  return { address: `http://localhost:${port}`, sent, close: () => server.close() }
}
