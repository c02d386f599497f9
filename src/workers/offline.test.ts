/*
 * Runs the offline worker outside a browser. Maps stand in for the cache storage, `host` and
 * `online` decide what the faked network returns, and the worker's listeners are collected so that
 * tests can call them. Before each test the globals are replaced first and the worker is imported
 * last, because it reads REVISION and registers its listeners while it loads.
 */
import { beforeEach, expect, it, vi } from 'vitest'

const { origin } = location
const responseOf = (body: string, type = 'text/javascript') => new Response(body, { headers: { 'Content-Type': type } })
/**
 * Names three files, in quotes as the worker's search expects: a script, a style sheet, and a
 * language file that is mentioned only inside a script.
 */
const startPage = '<script>{"de":"/assets/de-2.js"}</script><script type="module" src="/assets/index-2.js"></script><link href="/assets/index-2.css">'

/** The host's files by address. For all other addresses it returns the start page. */
let host: Record<string, string>
let online: boolean
let stored: Map<string, Map<string, Response>>
let listeners: Record<string, (event: object) => void>

/**
 * Gives relative and full addresses the same key: '/courts' and the origin followed by '/courts'
 * both become '/courts'.
 */
const addressOf = (request: Request | string) => new URL(typeof request === 'string' ? request : request.url, origin).href.slice(origin.length)

const storage = {
  open: async (name: string) => {
    const cache = stored.get(name) ?? new Map<string, Response>()
    stored.set(name, cache)
    return { put: async (request: Request | string, response: Response) => void cache.set(addressOf(request), response) }
  },
  // Caches without a match contribute an empty array, which `flatMap` drops. The result is cloned
  // because a body can be read only once, and the stored copy must stay readable.
  match: async (request: Request | string, { cacheName }: { cacheName?: string } = {}) =>
    [...stored].flatMap(([name, cache]) => (!cacheName || name === cacheName) && cache.get(addressOf(request)) || [])[0]?.clone(),
}

/**
 * Waits for the work given to `waitUntil`, so a failed installation rejects here.
 */
async function dispatch(type: string) {
  let done: Promise<unknown> | undefined
  listeners[type]!({ waitUntil: (work: Promise<unknown>) => (done = work) })
  await done
}

async function load(address: string, { mode, destination }: { mode: string; destination: string }) {
  let response: Promise<Response> | undefined
  // A plain object, because the Request constructor refuses the mode 'navigate' and offers no way
  // to set a destination.
  const request = { url: origin + address, method: 'GET', mode, destination }
  listeners.fetch!({ request, respondWith: (given: Promise<Response>) => (response = given) })
  return (await response!).text()
}
const loadCode = (address: string) => load(address, { mode: 'cors', destination: 'script' })
const open = (address: string) => load(address, { mode: 'navigate', destination: 'document' })

beforeEach(async () => {
  host = { '/?standalone=true': startPage, '/assets/index-2.js': 'code', '/assets/index-2.css': 'style', '/assets/de-2.js': 'texts' }
  online = true
  stored = new Map()
  listeners = {}
  vi.stubGlobal('REVISION', '2')
  vi.stubGlobal('caches', storage)
  vi.stubGlobal('skipWaiting', async () => undefined)
  vi.stubGlobal('fetch', async (request: Request | string) => {
    if (!online) throw new TypeError('Failed to fetch')
    const file = addressOf(request)
    // A missing code file yields the start page as HTML with status 200, the case that the worker
    // must recognise by the content type.
    return file.startsWith('/assets/') && host[file] ? responseOf(host[file]) : responseOf(host[file] ?? startPage, 'text/html')
  })
  vi.stubGlobal('addEventListener', (type: string, listener: never) => void (listeners[type] = listener))
  // Without this, the import would return the module already loaded, and no listeners would be
  // registered for the second test.
  vi.resetModules()
  await import('./offline')
})

it('opens every page without a network, with all code that the start needs', async () => {
  await dispatch('install')
  online = false
  expect(await open('/courts')).toBe(startPage)
  expect(await Promise.all(['/assets/index-2.js', '/assets/index-2.css', '/assets/de-2.js'].map(loadCode))).toEqual(['code', 'style', 'texts'])
})

it('opens the stored page if the network doesn’t respond', async () => {
  await dispatch('install')
  vi.useFakeTimers()
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  const page = open('/courts')
  // Exactly the worker's timeout. The request never settles, so only the timer can end the wait.
  await vi.advanceTimersByTimeAsync(5000)
  expect(await page).toBe(startPage)
  vi.useRealTimers()
})

it('doesn’t replace the previous worker while the release is being uploaded', async () => {
  delete host['/assets/de-2.js']
  // The host returns HTML for the deleted file, so the installation fails before it stores the
  // start page or calls `skipWaiting`.
  await expect(dispatch('install')).rejects.toThrow('/assets/de-2.js')
})

it('never uses a stored page as a code file, and doesn’t store the page that a host returns for a missing file', async () => {
  // HTML under a code address must be passed over. The network has only the start page at first;
  // once the file exists, it has to be fetched, and then it opens offline.
  stored.set('Velmora-prod-site', new Map([['/assets/courts-2.js', responseOf(startPage, 'text/html')]]))
  expect(await loadCode('/assets/courts-2.js')).toBe(startPage)
  host['/assets/courts-2.js'] = 'courts'
  expect(await loadCode('/assets/courts-2.js')).toBe('courts')
  online = false
  expect(await loadCode('/assets/courts-2.js')).toBe('courts')
})

it('loads from the network if the browser refuses access to its storage', async () => {
  const refuse = async () => { throw new DOMException('refused') }
  // Both reading and storing fail here, and neither failure may reach the page.
  vi.stubGlobal('caches', { open: refuse, match: refuse })
  expect(await loadCode('/assets/index-2.js')).toBe('code')
})
