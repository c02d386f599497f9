import type { Page, WebSocket } from '@playwright/test'
import { apiClient, expect, holdRequests, signIn, test } from './app'

const nav = (page: Page) => page.getByRole('navigation').first()
const storedUser = (page: Page) => page.evaluate(() => JSON.parse(localStorage.getItem('velmora') ?? '{}').auth?.user)

test('a signed-in user stays so in a reload and a new tab, also while the back end is away', async ({ page, context }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await expect(nav(page)).toContainText('Marko Lisičar')

  await context.route('**/v2/**', route => route.abort())
  await page.reload()
  await expect(nav(page)).toContainText('Marko Lisičar')
  const second = await context.newPage()
  await second.goto('/courts')
  await expect(nav(second)).toContainText('Marko Lisičar')
  await expect(second).toHaveURL('/courts')
})

test.describe('with its worker', () => {
  test.use({ serviceWorkers: 'allow' })

  test('after one visit the application opens without a network, and loads when it is back', async ({ page, context }) => {
    await signIn(page, 'member@example.com')
    await page.goto('/')
    await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
    await expect(page.getByText('Teren 1').first()).toBeVisible()
    const kept = () => page.evaluate(async () => {
      const entries = performance.getEntriesByType('resource').filter(({ name }) => name.includes('/assets/'))
      const copies = await Promise.all(entries.map(({ name }) => caches.match(name, { ignoreVary: true })))
      return entries.length > 0 && copies.every(Boolean)
    })
    await expect.poll(kept).toBe(true)

    await context.setOffline(true)
    // A new page doesn't notice it by itself.
    await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { value: false, configurable: true }))
    await page.goto('/courts')
    await expect(nav(page)).toContainText('Jelenovac')
    await expect(page.getByText('Nema internetske veze.')).toBeVisible()
    await context.setOffline(false)
    await page.evaluate(() => {
      Object.defineProperty(navigator, 'onLine', { value: true })
      window.dispatchEvent(new Event('online'))
    })
    await expect(page.getByText('Teren 1').first()).toBeVisible()
  })
})

test('nobody is told to join a club that is not known yet', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const release = await holdRequests(page, '**/v2/club/this')
  await page.goto('/')
  await expect(page.getByRole('main').getByRole('link').first()).toBeVisible()
  await expect(page.getByText('Prijavi se u klub')).toHaveCount(0)
  await page.goto('/courts')
  await expect(nav(page)).toBeVisible()
  await expect(page.getByText('morate se prijaviti')).toHaveCount(0)
  release()
  await expect(page.getByText('Teren 1').first()).toBeVisible()
})

test('a slow part of the start page keeps its place, and what is for later leaves the line to it', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const languages: string[] = []
  page.on('request', request => /assets\/(de|en)-/.test(request.url()) && languages.push(request.url()))
  const release = await holdRequests(page, '**/v2/reservation?include=*')
  const others = page.waitForResponse(/ranking\/home/)
  await page.goto('/')
  await others
  const main = page.getByRole('main')
  await expect(main.getByRole('heading', { name: 'Moje rezervacije' })).toBeVisible()
  await expect(main.getByRole('heading', { name: 'Pratite' })).toHaveCount(0)
  expect(languages).toEqual([])
  release()
  await expect(main.getByRole('heading', { name: 'Pratite' })).toBeVisible()
  await expect.poll(() => languages.length).toBe(2)
})

test('the courts speak the account’s language', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/courts')
  await expect(page).toHaveURL('/en/courts')
})

test('a page opens once, in the account’s language, and keeps what was typed when another comes late', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  const languages: (string | undefined)[] = []
  page.on('request', request => /v2\/user\?.*&page=1$/.test(request.url()) && languages.push(request.headers()['x-language']))
  await page.goto('/player?from=mail')
  await expect(page).toHaveURL('/en/player?from=mail')
  await expect(page.getByRole('article').or(page.getByRole('main').getByRole('link')).first()).toBeVisible()
  await page.waitForLoadState('networkidle')
  expect(languages).toEqual(['en'])

  // Chosen on another device since.
  await (await apiClient(page))('POST', 'me/set-locale', { locale: 'hr' })
  const release = await holdRequests(page, '**/v2/me')
  await page.goto('/player')
  const search = page.getByRole('main').getByRole('searchbox')
  await search.fill('Marko')
  await expect(page).toHaveURL(/\/en\/player/)
  release()
  await expect(page.locator('html')).toHaveAttribute('lang', 'hr')
  await expect(page).toHaveURL(/:\d+\/player/)
  await expect(search).toHaveValue('Marko')
  await expect(search).toBeFocused()
})

test('without its back end the application starts and says what is wrong where the user acts', async ({ page }) => {
  await page.route(/\/(v2|oauth|api|broadcasting)\//, route => route.abort())
  await page.goto('/login')
  await page.getByPlaceholder('E-mail').fill('member@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page.getByText(/^Došlo je do greške/)).toBeVisible()
})

test('an address opens its page in its language, an unknown one says so', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  await expect(page.locator('html')).toHaveAttribute('lang', 'hr')
  const answer = await page.goto('/de/login')
  expect(await answer!.text()).toContain('<html lang="de">')
  await expect(page.getByRole('button', { name: 'Anmelden' })).toBeVisible()

  const errors: string[] = []
  page.on('console', message => message.type() === 'error' && errors.push(message.text()))
  await page.goto('/messages/abc')
  await expect(page.getByRole('heading', { name: 'This page could not be found' })).toBeVisible()
  await expect(page).toHaveURL('/messages/abc')
  expect(errors).toEqual([])

  await page.goto('/hr')
  await expect(page.getByRole('heading', { name: 'This page could not be found' })).toBeVisible()
  await page.getByRole('link', { name: 'Back to the home page' }).click()
  await expect(page).toHaveURL('/')
})

test('the page behind a visible link opens at once, its code being there already', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await expect(page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' })).toBeVisible()
  await page.waitForFunction(() => {
    const come = performance.getEntriesByType('resource').map(({ name }) => name)
    const wanted = [...document.querySelectorAll<HTMLLinkElement>('link[rel="modulepreload"]')].map(({ href }) => href)
    return wanted.some(name => name.includes('/CourtSlot-')) && wanted.every(name => come.includes(name))
  })
  await page.route('**/assets/*.js', route => route.abort())
  await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
  await expect(page.getByText('Teren 1').first()).toBeVisible()
})

test('a dialog that a new release has replaced leads to it, and what was typed is asked about first', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/classified/new')
  await page.waitForFunction(() => ['/MainMenu-', '/ModalConfirmationLeave-'].every(file => performance.getEntriesByType('resource').some(({ name }) => name.includes(file))))
  await page.waitForLoadState('networkidle')
  const title = page.getByRole('textbox').first()
  await title.fill('Reket')
  // Hosts answer with the start page for what they no longer have.
  await page.route('**/assets/*.js', route => route.fulfill({ contentType: 'text/html', body: '<!doctype html>' }))
  await nav(page).getByRole('button', { name: 'Izbornik' }).click()
  const reload = async (answer: string) => {
    await page.getByRole('button', { name: 'Promijeni jezik' }).click()
    await page.getByRole('button', { name: 'nije učitan' }).click()
    await page.getByRole('dialog').getByRole('button', { name: answer, exact: true }).click()
  }
  await reload('Ne')
  await expect(title).toHaveValue('Reket')
  await page.unroute('**/assets/*.js')
  await page.route('**/assets/ModalLanguange-*.js', route => route.abort())
  await reload('Da')
  await expect(title).toHaveValue('')
})

const message = (socket: WebSocket, pattern: RegExp) =>
  socket.waitForEvent('framereceived', { predicate: ({ payload }) => pattern.test(String(payload)) })

/** Resolves with the connection when the window follows its user's channel and knows what came before. */
async function followsUser(window: Page) {
  const counted = window.waitForResponse('**/v2/notification/number')
  const socket = await window.waitForEvent('websocket')
  await message(socket, /subscription_succeeded.+App\.User/)
  await counted
  return socket
}

test('a notification counts once in every window, and only for the user who is signed in', async ({ page, context }) => {
  const notify = async (user: number) => expect((await page.request.post('/sample/notify', { data: { user, message: 'Kiša' } })).ok()).toBe(true)
  const count = (window: Page) => nav(window).locator('.count')
  const unread = async (window: Page) => (await count(window).count()) && parseInt(await count(window).innerText())

  await signIn(page, 'member@example.com')
  const second = await context.newPage()
  for (const window of [page, second]) await Promise.all([followsUser(window), window.goto('/')])
  // Another layout and back: the top bar mounts again.
  await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
  await expect(page).toHaveURL('/courts')
  await page.goBack()
  await expect(page).toHaveURL('/')

  const { id: member } = await storedUser(page)
  const before = await unread(second)
  for (const number of [1, 2]) {
    await notify(member)
    for (const window of [page, second]) await expect.poll(() => unread(window)).toBe(before + number)
  }

  await nav(page).getByRole('button', { name: 'Marko Lisičar' }).click()
  await page.getByRole('button', { name: 'Odjavi se' }).click()
  await page.getByPlaceholder('E-mail').fill('other@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  const [socket] = await Promise.all([followsUser(page), page.getByRole('button', { name: 'Prijavi se' }).click()])
  await expect(nav(page)).toBeVisible()
  const { id: other } = await storedUser(page)
  const start = await unread(page)
  const arrived = message(socket, /NotificationCreated/)
  await notify(member)
  await notify(other)
  await arrived
  await expect.poll(() => unread(page)).toBe(start + 1)
  await page.waitForTimeout(200)
  expect(await unread(page)).toBe(start + 1)
})
