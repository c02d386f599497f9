export {}

declare const self: ServiceWorkerGlobalScope
/** Set by the build; another revision makes browsers take up the new worker. */
declare const REVISION: string

/** What an installed application opens first; it must be there before the first start without a network. */
const startAddress = '/?standalone=true'
const cacheId = 'Velmora-prod'
const startCache = `${cacheId}-start-${REVISION}`
const siteCache = `${cacheId}-site`

async function install() {
  await (await caches.open(startCache)).add(new Request(startAddress, { cache: 'reload' }))
  await self.skipWaiting()
}

async function activate() {
  const outdated = (await caches.keys()).filter(name => name.startsWith(cacheId) && ![startCache, siteCache].includes(name))
  await Promise.all(outdated.map(name => caches.delete(name)))
  await self.clients.claim()
}

/** The same file answers a page and a script, whatever a server says of their headers. */
const copyOf = (request: Request | string) => caches.match(request, { ignoreVary: true })

async function fromNetwork(request: Request) {
  const response = await fetch(request)
  if (response.status === 200) {
    const copy = response.clone()
    caches.open(siteCache).then(cache => cache.put(request, copy)).catch(() => undefined)
  }
  return response
}

/** Code files carry their content's mark in their name, so a copy never grows old. */
const cacheFirst = async (request: Request) => await copyOf(request) ?? fromNetwork(request)

async function networkFirst(request: Request) {
  try {
    return await fromNetwork(request)
  } catch (failure) {
    // Every page starts from the same file, so the one of the start address opens them all.
    const copy = await copyOf(request) ?? (request.mode === 'navigate' ? await copyOf(startAddress) : undefined)
    if (copy) return copy
    throw failure
  }
}

/** Files that the first visit loaded before this worker stood. */
async function keep(addresses: string[]) {
  const cache = await caches.open(siteCache)
  const isOwn = (address: string) => new URL(address).origin === self.location.origin
  await Promise.all(addresses.filter(isOwn).map(async address => await copyOf(address) ?? cache.add(new Request(address, { cache: 'force-cache' })).catch(() => undefined)))
}

self.addEventListener('message', event => event.waitUntil(keep(event.data)))
self.addEventListener('install', event => event.waitUntil(install()))
self.addEventListener('activate', event => event.waitUntil(activate()))
self.addEventListener('fetch', event => {
  const { request } = event
  const { origin, pathname } = new URL(request.url)
  // Requests that code makes have no destination: they go to the back end, which may share our host, and are never kept.
  if (request.method !== 'GET' || origin !== self.location.origin || !request.destination) return
  event.respondWith(pathname.startsWith('/assets/') ? cacheFirst(request) : networkFirst(request))
})
