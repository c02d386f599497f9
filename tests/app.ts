import { spawn } from 'node:child_process'
import { createServer, type AddressInfo } from 'node:net'
import { expect, test as base, type Browser, type Page } from '@playwright/test'

/** Tests of another checkout may run at the same time. */
const freePort = () => new Promise<number>(resolve => {
  const probe = createServer().listen(0, () => {
    const { port } = probe.address() as AddressInfo
    probe.close(() => resolve(port))
  })
})

/** Every worker has an application and a sample world of its own, put back to its start before each test. */
export const test = base.extend<{ freshWorld: void }, { application: string }>({
  application: [async ({}, use) => {
    const port = await freePort()
    const server = spawn('npx', ['vite', 'preview', '--bypass-lock', '--logLevel', 'warn'], {
      env: { ...process.env, PORT: String(port) },
      stdio: ['ignore', 'ignore', 'inherit'],
      detached: true,
    })
    const address = `http://localhost:${port}`
    await expect.poll(() => fetch(`${address}/api/status`).then(answer => answer.ok, () => false), { timeout: 80_000 }).toBe(true)
    await use(address)
    process.kill(-server.pid!)
  }, { scope: 'worker' }],
  baseURL: ({ application }, use) => use(application),
  freshWorld: [async ({ application }, use) => {
    await fetch(`${application}/sample/reset`, { method: 'POST' })
    await use()
  }, { auto: true }],
})

export { expect }

export async function grant(page: Page, email: string) {
  const answer = await page.request.post('/oauth/token', { data: { username: email, password: 'password123' } })
  return { token: (await answer.json()).access_token as string, origin: new URL(answer.url()).origin }
}

/** Signs in without the form, as a browser that has been here before. */
export async function signIn(page: Page, email: string) {
  const { token, origin } = await grant(page, email)
  await page.context().addCookies([{ name: 'auth._token.password_grant', value: encodeURIComponent(`Bearer ${token}`), url: origin }])
}

/** What somebody gets from the back end, or does there, without a screen. */
export async function service(page: Page, email = 'admin@example.com') {
  const headers = { Authorization: `Bearer ${(await grant(page, email)).token}`, 'X-Club': '1' }
  return async (method: 'GET' | 'POST' | 'PUT', path: string, data?: object) => {
    const answer = await page.request.fetch(`/v2/${path}`, { method, headers, data })
    expect(answer.ok(), path).toBe(true)
    const text = await answer.text()
    return text && JSON.parse(text)
  }
}

/** Lets requests to such addresses wait until the answer is called. */
export async function hold(page: Page, address: string) {
  let release = () => {}
  const released = new Promise<void>(done => (release = done))
  await page.route(address, async route => {
    await released
    await route.continue()
  })
  return () => release()
}

/** The first request to such an address arrives, but its answer gets lost, and the network with it until the answer is called. */
export async function loseAnswer(page: Page, address: string | RegExp) {
  await page.route(address, async route => {
    if (route.request().method() === 'GET') return route.fallback()
    await route.fetch()
    await page.context().setOffline(true)
    await route.abort()
    await page.unroute(address)
  })
  return () => page.context().setOffline(false)
}

/** Resolves when nothing fades or slides any more. */
export const atRest = (page: Page) => page.waitForFunction(() =>
  !document.querySelector('[class*="-enter-active"], [class*="-leave-active"]')
  && document.getAnimations().every(({ playState, effect }) => playState !== 'running' || effect?.getTiming().iterations === Infinity))

/** The administrator reads English until he chooses otherwise. */
export async function signInAdmin(page: Page) {
  await signIn(page, 'admin@example.com')
  await (await service(page))('POST', 'me/set-locale', { locale: 'hr' })
}

/** A window of its own for somebody else, with a phone's size. */
export async function openAs(browser: Browser, baseURL: string | undefined, email: string, address: string) {
  const page = await (await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, locale: 'hr' })).newPage()
  await signIn(page, email)
  await page.goto(address)
  return page
}
