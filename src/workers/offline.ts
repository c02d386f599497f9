export {}

declare const self: ServiceWorkerGlobalScope
/** Set by the build; another revision makes browsers take up the new worker. */
declare const REVISION: string

/** What an installed application opens first; it must be there before the first start without a network. */
const startAddress = '/?standalone=true'
const cacheId = 'Velmora-prod'
const startCache = `${cacheId}-start-${REVISION}`
const siteCache = `${cacheId}-site`

/** Hosts answer for a file that they don't have too: with the start page, and as if all were well. */
const isFile = ({ status, headers }: Response) => status === 200 && !headers.get('Content-Type')?.includes('html')

/** The same file answers a page and a script, whatever a server says of their headers. Browsers may refuse their storage. */
async function copyOf(request: Request | string) {
  const copy = await caches.match(request, { ignoreVary: true }).catch(() => undefined)
  return copy && isFile(copy) ? copy : undefined
}

const store = async (request: Request | string, answer: Response) => (await caches.open(siteCache)).put(request, answer)

async function storeFile(address: string) {
  if (await copyOf(address)) return
  const answer = await fetch(address)
  if (!isFile(answer)) throw new Error(`${address} is missing`)
  await store(address, answer)
}

/** Takes over only with all that a start needs. While a release is still being uploaded, the browser tries again later. */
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
  const answer = await fetch(request)
  if (isFile(answer)) store(request, answer.clone()).catch(() => undefined)
  return answer
}

/** Code files carry their content's mark in their name, so a copy never grows old. */
const cacheFirst = async (request: Request) => await copyOf(request) ?? fromNetwork(request)

/** For so many milliseconds a network that is there may keep silent. */
const timeout = 5000

async function networkFirst(request: Request) {
  const answer = fromNetwork(request)
  const inTime = await Promise.race([answer, new Promise<undefined>(late => setTimeout(late, timeout))]).catch(() => undefined)
  if (inTime) return inTime
  // Every page starts from the same file, so the one of the start address opens them all.
  const copy = request.mode === 'navigate' ? await caches.match(startAddress, { cacheName: startCache }) : await copyOf(request)
  return copy ?? answer
}

/** Files that the first visit loaded before this worker stood. */
async function keepAll(addresses: string[]) {
  const own = addresses.filter(address => new URL(address).origin === self.location.origin)
  await Promise.allSettled(own.map(storeFile))
}

self.addEventListener('message', event => event.waitUntil(keepAll(event.data)))
self.addEventListener('install', event => event.waitUntil(install()))
self.addEventListener('activate', event => event.waitUntil(activate()))
self.addEventListener('fetch', event => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  // Requests that code makes have no destination: they go to the back end, which may share our host, and are never kept.
  if (request.method !== 'GET' || origin !== self.location.origin || !request.destination) return
  event.respondWith(pathname.startsWith('/assets/') ? cacheFirst(request) : networkFirst(request))
})
