export {}

declare const self: ServiceWorkerGlobalScope
/** Set by the build. A new revision makes browsers install the new worker. */
declare const REVISION: string

/** The first page of an installed application. Stored by `install`, so that it also opens without a network. */
const startAddress = '/?standalone=true'
const cacheId = 'Velmora-prod'
const startCache = `${cacheId}-start-${REVISION}`
const siteCache = `${cacheId}-site`

/** Whether a response contains the requested file. If it is missing, some hosts return the start page with status 200. */
const isFile = ({ status, headers }: Response) => status === 200 && !headers.get('Content-Type')?.includes('html')

/** The stored copy of a file; undefined also if the browser refuses access. Ignores `Vary`: files never vary. */
async function copyOf(request: Request | string) {
  const copy = await caches.match(request, { ignoreVary: true }).catch(() => undefined)
  return copy && isFile(copy) ? copy : undefined
}

const store = async (request: Request | string, response: Response) => (await caches.open(siteCache)).put(request, response)

async function storeFile(address: string) {
  if (await copyOf(address)) return
  const response = await fetch(address)
  if (!isFile(response)) throw new Error(`${address} is missing`)
  await store(address, response)
}

/** Stores all files that the start needs. Fails while a release is being uploaded: the browser tries again later. */
async function install() {
  const page = await fetch(startAddress, { cache: 'reload' })
  const files = (await page.clone().text()).match(/\/assets\/[^"]+\.(js|css)\b/g)
  if (!page.ok || !files) throw new Error('The start page is missing')
  await Promise.all([...new Set(files)].map(storeFile))
  await (await caches.open(startCache)).put(startAddress, page)
  await self.skipWaiting()
}

async function activate() {
  const outdated = (await caches.keys()).filter(name => name.startsWith(cacheId) && ![startCache, siteCache].includes(name))
  await Promise.all(outdated.map(name => caches.delete(name)))
  await self.clients.claim()
}

async function fromNetwork(request: Request) {
  const response = await fetch(request)
  if (isFile(response)) store(request, response.clone()).catch(() => undefined)
  return response
}

/** For code files. Their names contain a hash of their content, so a copy is never outdated. */
const cacheFirst = async (request: Request) => await copyOf(request) ?? fromNetwork(request)

/** Milliseconds to wait for the network before a stored copy is used. */
const timeout = 5000

async function networkFirst(request: Request) {
  const response = fromNetwork(request)
  const inTime = await Promise.race([response, new Promise<undefined>(late => setTimeout(late, timeout))]).catch(() => undefined)
  if (inTime) return inTime
  // All pages have the same HTML file, so the stored start page opens any of them.
  const copy = request.mode === 'navigate' ? await caches.match(startAddress, { cacheName: startCache }) : await copyOf(request)
  return copy ?? response
}

/** Stores the files that the first visit loaded before this worker was active. */
async function storeAll(addresses: string[]) {
  const own = addresses.filter(address => new URL(address).origin === self.location.origin)
  await Promise.allSettled(own.map(storeFile))
}

self.addEventListener('message', event => event.waitUntil(storeAll(event.data)))
self.addEventListener('install', event => event.waitUntil(install()))
self.addEventListener('activate', event => event.waitUntil(activate()))
self.addEventListener('fetch', event => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  // Requests by scripts have no destination. They go to the back end, perhaps on this host, and are never stored.
  if (request.method !== 'GET' || origin !== self.location.origin || !request.destination) return
  event.respondWith(pathname.startsWith('/assets/') ? cacheFirst(request) : networkFirst(request))
})
