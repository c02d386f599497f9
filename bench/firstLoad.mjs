/**
 * Loads pages in fresh browser contexts through a recording proxy and prints sizes by file type
 * next to paint times. `load` does one visit and returns its paint times with the files the proxy
 * sent. `firstLoad` repeats the visit under different conditions and turns the results into one
 * table row per page.
 */
const types = [['script', /javascript/], ['style', /css/], ['font', /font/], ['image', /image/], ['other', /./]]
const kiB = bytes => Math.round(bytes / 1024)
const bytesOf = files => files.reduce((sum, file) => sum + file.bytes, 0)

/**
 * Runs inside the page, so it can use browser globals only. `buffered` also delivers paints from
 * before the observer existed, and the last entry is the largest so far.
 */
const paints = () => new Promise(done => {
  new PerformanceObserver(list => {
    const [first] = performance.getEntriesByName('first-contentful-paint')
    const largest = list.getEntries().at(-1)
    done({ 'first paint ms': Math.round(first.startTime), 'largest paint ms': Math.round(largest.startTime), largest: largest.element?.className || largest.element?.tagName })
  }).observe({ type: 'largest-contentful-paint', buffered: true })
})

async function load(browser, host, { path, email }, { network, prefetches = false } = {}) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, locale: 'hr-HR' })
  if (email) {
    const response = await context.request.post(`${host.address}/oauth/token`, { data: { username: email, password: 'password123' } })
    const value = encodeURIComponent(`Bearer ${(await response.json()).access_token}`)
    await context.addCookies([{ name: 'auth._token.password_grant', value, url: host.address }])
  }
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  // Data saver mode turns off the prefetching of pages, which isn't part of the first load.
  await devtools.send('Emulation.setDataSaverOverride', { dataSaverEnabled: !prefetches })
  if (network) await devtools.send('Network.emulateNetworkConditions', { offline: false, ...network })
  // Empties the array in place because the proxy keeps writing to the same one. This comes after
  // the token request, which also passes through the proxy and would otherwise be counted.
  host.sent.length = 0
  await page.goto(host.address + path, { waitUntil: 'networkidle' })
  const times = await page.evaluate(paints)
  await page.waitForTimeout(prefetches ? 4000 : 1000)
  // Copied because the next visit empties the shared array.
  const sent = [...host.sent]
  await context.close()
  return { times, sent }
}

/** Measures the files that a browser with an empty cache loads until the network is idle, and the time to the first paint. */
export async function firstLoad(browser, host) {
  const pages = [
    { name: 'sign-in page', path: '/login' },
    { name: 'home page, signed in', path: '/', email: 'member@example.com' },
  ]
  // The throughputs are in bytes per second, hence the division by 8: 1.6 megabits become 200,000
  // bytes.
  const phoneNetwork = { latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 750e3 / 8 }
  const rows = {}
  for (const page of pages) {
    // This result is dropped. The visit warms up the servers, including the proxy's store of
    // compressed files, so that the measured runs don't pay for it.
    await load(browser, host, page)
    const runs = []
    for (let i = 0; i < 5; i++) runs.push(await load(browser, host, page))
    // The best run is the most accurate one: other work of the machine only adds time.
    const { times, sent } = runs.sort((a, b) => a.times['first paint ms'] - b.times['first paint ms'])[0]
    const slow = await load(browser, host, page, { network: phoneNetwork })
    const withPages = await load(browser, host, page, { prefetches: true })
    const row = { requests: sent.length, 'KiB in total': kiB(bytesOf(sent)) }
    let rest = sent
    for (const [type, pattern] of types) {
      row[type] = kiB(bytesOf(rest.filter(file => pattern.test(file.type))))
      // Counted files leave the list, so each file lands in the first type that matches and
      // `other` gets what remains.
      rest = rest.filter(file => !pattern.test(file.type))
    }
    // The prefetched size is the difference between a visit with prefetching and the best run
    // without it.
    rows[page.name] = { ...row, ...times, 'on a slow network': slow.times['first paint ms'], 'KiB of prefetched pages': kiB(bytesOf(withPages.sent) - bytesOf(sent)) }
    if (process.argv.includes('--files')) {
      console.table([...sent].sort((a, b) => b.bytes - a.bytes).slice(0, 40).map(({ url, bytes }) => ({ url, bytes })))
    }
  }
  console.log('\nFirst load, cache empty, processor slowed 4 times (--files lists the files)')
  console.table(rows)
}
