/**
 * Measures how long a few screens keep the browser busy when a club has a lot of data. `largeClub`
 * resets the sample, signs in, finds the league and passes the entries of `screens` to `measure`,
 * three times each. `measure` opens a new context and runs `watch` inside the page, which leaves
 * `isIdle` and `summary` on `window` for it to call. Recording starts with the page load, or with
 * `act` if the entry has one.
 */
const nextDay = page => page.locator('.day-arrow').last().click()

const screens = {
  'court day, compact: open the next day': { path: '/courts', content: '.court-cards .card', act: nextDay },
  'court day, detailed: open the next day': {
    path: '/courts',
    content: '.court-cards .card',
    // Switches the view before the recording starts, so its work isn't counted.
    before: async page => {
      await page.locator('.tools button').first().click()
      await page.locator('.court-columns [data-time]').first().waitFor()
    },
    act: nextDay,
  },
  'members by their bookings': { path: '/admin/reports/reservations', content: 'tbody tr' },
  'league of 40 groups': { path: '/liga/LEAGUE', content: '.standing' },
}

/** Starts to record the times at which the page is too busy to react to a tap. */
function watch() {
  const start = performance.now()
  const tasks = []
  // As an init script this runs near 0 ms, and long tasks from before the observer count too.
  // After a load, `start` is above 100 and they are left out.
  new PerformanceObserver(list => tasks.push(...list.getEntries())).observe({ type: 'longtask', buffered: start < 100 })
  const lastEnd = () => Math.max(start, ...tasks.map(task => task.startTime + task.duration))
  window.isIdle = () => performance.now() - lastEnd() > 1500
  // Long tasks take at least 50 ms, and the part above that blocks: tasks of 80 and 200 ms give 30
  // + 150 = 180 blocked, longest 200.
  window.summary = () => ({
    'ms until idle': Math.round(lastEnd() - start),
    'blocked ms': Math.round(tasks.reduce((sum, { duration }) => sum + duration - 50, 0)),
    'longest ms': Math.round(Math.max(0, ...tasks.map(({ duration }) => duration))),
    'elements': document.querySelectorAll('body *').length,
  })
}

async function measure(browser, address, token, { path, content, before, act }) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, locale: 'hr-HR' })
  // The token contains a space after "Bearer", so it must be encoded for a cookie.
  await context.addCookies([{ name: 'auth._token.password_grant', value: encodeURIComponent(token), url: address }])
  const page = await context.newPage()
  page.setDefaultTimeout(120_000)
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  // Must come before `goto`, or the start of the load would be missed.
  if (!act) await page.addInitScript(watch)
  await page.goto(address + path)
  await page.locator(content).first().waitFor()
  await before?.(page)
  if (act) {
    // Lets the work of the first load end, so that it isn't recorded as part of the action.
    await page.waitForTimeout(2000)
    await page.evaluate(watch)
    await act(page)
  }
  await page.waitForFunction(() => window.isIdle())
  const summary = await page.evaluate(() => window.summary())
  await context.close()
  return summary
}

/** Measures the screens of a club with 3,000 members at the speed of a phone. */
export async function largeClub(browser, address) {
  process.env.CLUB = 'large'
  await fetch(`${address}/sample/reset`, { method: 'POST' })
  const request = async (path, data) => (await fetch(address + path, data)).json()
  const { access_token } = await request('/oauth/token', {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify({ username: 'admin@example.com', password: 'password123' }),
  })
  const token = `Bearer ${access_token}`
  const { data: [league] } = await request('/v2/league?filter[name]=velikog', { headers: { Authorization: token, 'X-Club': '1' } })
  const rows = {}
  for (const [name, screen] of Object.entries(screens)) {
    const path = screen.path.replace('LEAGUE', league.id)
    const runs = []
    for (let i = 0; i < 3; i++) runs.push(await measure(browser, address, token, { ...screen, path }))
    // The best run is the most accurate one: other work of the machine only adds time.
    rows[name] = runs.sort((a, b) => a['blocked ms'] - b['blocked ms'])[0]
  }
  console.log('\nA large club on a phone, processor slowed 4 times')
  console.table(rows)
}
