import { spawn } from 'node:child_process'
import { createServer, type AddressInfo } from 'node:net'
import { expect, test as base, type Browser, type Page } from '@playwright/test'

/** Finds a free port: several checkouts may run their tests at the same time. */
const findFreePort = () => new Promise<number>(resolve => {
  const probe = createServer().listen(0, () => {
    const { port } = probe.address() as AddressInfo
    probe.close(() => resolve(port))
  })
})

/** Each worker has its own application server with its own sample data. The data is reset before each test. */
export const test = base.extend<{ resetData: void }, { appUrl: string }>({
  appUrl: [async ({}, use) => {
    const port = await findFreePort()
    // Without npx, which would start another process: kill() ends only this one.
    const server = spawn(process.execPath, ['node_modules/vite/bin/vite.js', 'preview', '--outDir', '.cache/test', '--bypass-lock', '--logLevel', 'warn'], {
      env: { ...process.env, PORT: String(port) },
      stdio: ['ignore', 'ignore', 'inherit'],
    })
    const url = `http://localhost:${port}`
    await expect.poll(() => fetch(`${url}/api/status`).then(response => response.ok, () => false), { timeout: 80_000 }).toBe(true)
    await use(url)
    server.kill()
  }, { scope: 'worker' }],
  baseURL: ({ appUrl }, use) => use(appUrl),
  resetData: [async ({ appUrl }, use) => {
    await fetch(`${appUrl}/sample/reset`, { method: 'POST' })
    await use()
  }, { auto: true }],
})

export { expect }

export async function requestToken(page: Page, email: string) {
  const response = await page.request.post('/oauth/token', { data: { username: email, password: 'password123' } })
  return { token: (await response.json()).access_token as string, origin: new URL(response.url()).origin }
}

/** Signs in without the form: sets the cookie of an earlier sign-in. */
export async function signIn(page: Page, email: string) {
  const { token, origin } = await requestToken(page, email)
  await page.context().addCookies([{ name: 'auth._token.password_grant', value: encodeURIComponent(`Bearer ${token}`), url: origin }])
}

/** Returns a function that sends requests to the back end as the user with this email. */
export async function apiClient(page: Page, email = 'admin@example.com') {
  const headers = { Authorization: `Bearer ${(await requestToken(page, email)).token}`, 'X-Club': '1' }
  return async (method: 'GET' | 'POST' | 'PUT' | 'DELETE', path: string, data?: object) => {
    const response = await page.request.fetch(`/v2/${path}`, { method, headers, data })
    expect(response.ok(), path).toBe(true)
    const text = await response.text()
    return text && JSON.parse(text)
  }
}

/** Holds back requests that match the URL pattern. Returns a function that releases them. */
export async function holdRequests(page: Page, urlPattern: string) {
  let release = () => {}
  const released = new Promise<void>(done => (release = done))
  await page.route(urlPattern, async route => {
    await released
    await route.continue()
  })
  return () => release()
}

/**
 * Loses the response to the next change that matches the URL pattern, and takes the page offline. The back end still processes the change.
 * Returns a function that goes online again.
 */
export async function loseResponse(page: Page, urlPattern: string | RegExp) {
  await page.route(urlPattern, async route => {
    if (route.request().method() === 'GET') return route.fallback()
    await route.fetch()
    await page.context().setOffline(true)
    await route.abort()
    await page.unroute(urlPattern)
  })
  return () => page.context().setOffline(false)
}

/** Resolves when all transitions and animations have ended, except endless ones. */
export const waitForAnimations = (page: Page) => page.waitForFunction(() =>
  !document.querySelector('[class*="-enter-active"], [class*="-leave-active"]')
  && document.getAnimations().every(({ playState, effect }) => playState !== 'running' || effect?.getTiming().iterations === Infinity))

/** The administrator's account is in English at first. */
export async function signInAdminInCroatian(page: Page) {
  await signIn(page, 'admin@example.com')
  await (await apiClient(page))('POST', 'me/set-locale', { locale: 'hr' })
}

/** Opens the address as another user, in a separate browser context of a phone's size. */
export async function openAs(browser: Browser, baseURL: string | undefined, email: string, address: string) {
  const page = await (await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, locale: 'hr' })).newPage()
  await signIn(page, email)
  await page.goto(address)
  return page
}
