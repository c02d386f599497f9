/*
 * Drives the application's outer frame in a real browser: the session, starting offline, loading
 * states, the language of addresses, late-loaded dialogs and the count of unread notifications.
 * The tests share a pattern: sign in, then install routes, held requests or listeners, and then
 * navigate, because a listener or route added after the navigation misses traffic that has already
 * passed. `holdRequests` hands back a function that lets the held requests go on, so a test can
 * look at the page between its loading and its loaded state. The socket helpers near the end serve
 * the notification test, which has to know that a window is subscribed before it sends anything.
 */
import type { Page, WebSocket } from '@playwright/test'
import { apiClient, expect, holdRequests, signIn, test } from './app'

/**
 * A page can have more than one navigation landmark, and an assertion on a locator with several
 * matches fails in Playwright, hence `first()`.
 */
const nav = (page: Page) => page.getByRole('navigation').first()
/**
 * Reads the user from the state the application keeps in local storage. Without an entry the
 * fallback `{}` makes the result undefined, so a caller that destructures `id` must be sure that
 * somebody is signed in.
 */
const storedUser = (page: Page) => page.evaluate(() => JSON.parse(localStorage.getItem('velmora') ?? '{}').auth?.user)

test('a user stays signed in after a reload and in a new tab, even while the back end is unreachable', async ({ page, context }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await expect(nav(page)).toContainText('Marko Lisičar')

  // The route belongs to the context, not to the page, so it also covers the tab opened below.
  // From here on the name can't come from an answer of the back end.
  await context.route('**/v2/**', route => route.abort())
  await page.reload()
  await expect(nav(page)).toContainText('Marko Lisičar')
  const second = await context.newPage()
  await second.goto('/courts')
  await expect(nav(second)).toContainText('Marko Lisičar')
  // The failed requests must not send the user to another page, such as the login.
  await expect(second).toHaveURL('/courts')
})

test.describe('with the service worker', () => {
  test.use({ serviceWorkers: 'allow' })

  test('a member opens the application offline after one visit, and the courts load when the connection returns', async ({ page, context }) => {
    await signIn(page, 'member@example.com')
    await page.goto('/')
    await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
    await expect(page.getByText('Teren 1').first()).toBeVisible()
    // Looks up each asset this page has loaded in the cache storage. `ignoreVary` lets a stored
    // copy match even if the request headers named in its `Vary` header differ. The length check
    // matters because `every` is true for an empty list, which would report success before
    // anything has loaded.
    const allFilesCached = () => page.evaluate(async () => {
      const entries = performance.getEntriesByType('resource').filter(({ name }) => name.includes('/assets/'))
      const copies = await Promise.all(entries.map(({ name }) => caches.match(name, { ignoreVary: true })))
      return entries.length > 0 && copies.every(Boolean)
    })
    // The files may reach the cache after the page is already visible. Going offline before that
    // could leave the next page load without one of them.
    await expect.poll(allFilesCached).toBe(true)

    await context.setOffline(true)
    // A newly loaded page would still report that it is online.
    await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { value: false, configurable: true }))
    await page.goto('/courts')
    await expect(nav(page)).toContainText('Jelenovac')
    await expect(page.getByText('Nema internetske veze.')).toBeVisible()
    await context.setOffline(false)
    // The value changes before the event is sent, so a listener that reads `navigator.onLine`
    // already finds true.
    await page.evaluate(() => {
      Object.defineProperty(navigator, 'onLine', { value: true })
      window.dispatchEvent(new Event('online'))
    })
    await expect(page.getByText('Teren 1').first()).toBeVisible()
  })
})

test('a member is not asked to join the club while it is still loading', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const release = await holdRequests(page, '**/v2/club/this')
  await page.goto('/')
  // Waits for real content first. The check for zero matches passes at once on a blank page and
  // would prove nothing there.
  await expect(page.getByRole('main').getByRole('link').first()).toBeVisible()
  await expect(page.getByText('Prijavi se u klub')).toHaveCount(0)
  await page.goto('/courts')
  await expect(nav(page)).toBeVisible()
  await expect(page.getByText('morate se prijaviti')).toHaveCount(0)
  // The club stays unanswered through both page loads, so the courts can appear only after this
  // call.
  release()
  await expect(page.getByText('Teren 1').first()).toBeVisible()
})

test('the start page keeps the space of a slow section, and preloads other languages only after it has loaded', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const languages: string[] = []
  page.on('request', request => /assets\/(de|en)-/.test(request.url()) && languages.push(request.url()))
  const release = await holdRequests(page, '**/v2/reservation?include=*')
  // The wait starts before the navigation and is awaited after it; started later, it could miss
  // the response.
  const rankings = page.waitForResponse(/ranking\/home/)
  await page.goto('/')
  await rankings
  const main = page.getByRole('main')
  await expect(main.getByRole('heading', { name: 'Moje rezervacije' })).toBeVisible()
  // At this moment the rankings have been answered and the reservations have not. The later
  // section must hold back, and no other language may have been requested.
  await expect(main.getByRole('heading', { name: 'Pratite' })).toHaveCount(0)
  expect(languages).toEqual([])
  release()
  await expect(main.getByRole('heading', { name: 'Pratite' })).toBeVisible()
  // One request for `de` and one for `en` make two. Polling is needed because they may start some
  // time after the heading appears.
  await expect.poll(() => languages.length).toBe(2)
})

test('an administrator sees the courts in the language of their account', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/courts')
  // Addresses without a prefix are Croatian, so the account's English has to add `/en`.
  await expect(page).toHaveURL('/en/courts')
})

test('a page loads once in the language of the account, and keeps typed text when that language changes', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  const languages: (string | undefined)[] = []
  // Records the language header of requests for the first page of players. Had the list been
  // loaded in Croatian and then again in English, the result would be two entries instead of
  // `['en']`.
  page.on('request', request => /v2\/user\?.*&page=1$/.test(request.url()) && languages.push(request.headers()['x-language']))
  await page.goto('/player?from=mail')
  await expect(page).toHaveURL('/en/player?from=mail')
  await expect(page.getByRole('article').or(page.getByRole('main').getByRole('link')).first()).toBeVisible()
  // Gives a late second request the chance to show up before the list is compared.
  await page.waitForLoadState('networkidle')
  expect(languages).toEqual(['en'])

  // The user changes the language on another device.
  await (await apiClient(page))('POST', 'me/set-locale', { locale: 'hr' })
  // The page still knows the old language while this answer is held back, which leaves time to
  // type before the switch.
  const release = await holdRequests(page, '**/v2/me')
  await page.goto('/player')
  const search = page.getByRole('main').getByRole('searchbox')
  await search.fill('Marko')
  await expect(page).toHaveURL(/\/en\/player/)
  release()
  await expect(page.locator('html')).toHaveAttribute('lang', 'hr')
  // The port must be followed directly by `/player`, so `/en/player` doesn't match. A pattern of
  // just `/player` would accept the address from before the switch.
  await expect(page).toHaveURL(/:\d+\/player/)
  // A reload or a newly created input would lose both the text and the focus.
  await expect(search).toHaveValue('Marko')
  await expect(search).toBeFocused()
})

test('a user who signs in while the back end is unreachable sees an error message', async ({ page }) => {
  // Cuts off the back end's paths but leaves the page and its assets alone, so the login form
  // itself still opens.
  await page.route(/\/(v2|oauth|api|broadcasting)\//, route => route.abort())
  await page.goto('/login')
  await page.getByPlaceholder('E-mail').fill('member@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page.getByText(/^Došlo je do greške/)).toBeVisible()
})

test('an address opens its page in its language, and an unknown address shows an error page', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  await expect(page.locator('html')).toHaveAttribute('lang', 'hr')
  const response = await page.goto('/de/login')
  // Checks the HTML as the server sent it, before any script could have set the language.
  expect(await response!.text()).toContain('<html lang="de">')
  await expect(page.getByRole('button', { name: 'Anmelden' })).toBeVisible()

  const errors: string[] = []
  // Registered after the German page, so the list holds just the console errors from the unknown
  // address on.
  page.on('console', message => message.type() === 'error' && errors.push(message.text()))
  await page.goto('/messages/abc')
  await expect(page.getByRole('heading', { name: 'This page could not be found' })).toBeVisible()
  await expect(page).toHaveURL('/messages/abc')
  expect(errors).toEqual([])

  // Croatian has no prefix of its own, which makes `/hr` an unknown address.
  await page.goto('/hr')
  await expect(page.getByRole('heading', { name: 'This page could not be found' })).toBeVisible()
  await page.getByRole('link', { name: 'Back to the home page' }).click()
  await expect(page).toHaveURL('/')
})

test('a member opens a linked page without waiting for its code, which is preloaded', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await expect(page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' })).toBeVisible()
  // Resource timing lists a file once its loading has ended, so this waits until each preload link
  // has been fetched. `every` alone would be true with no links at all; `some` demands that the
  // code of the courts is among them.
  await page.waitForFunction(() => {
    const loadedFiles = performance.getEntriesByType('resource').map(({ name }) => name)
    const preloadedFiles = [...document.querySelectorAll<HTMLLinkElement>('link[rel="modulepreload"]')].map(({ href }) => href)
    return preloadedFiles.some(name => name.includes('/CourtSlot-')) && preloadedFiles.every(name => loadedFiles.includes(name))
  })
  // A script that was not preloaded now fails, so the page can open only with code that is already
  // there.
  await page.route('**/assets/*.js', route => route.abort())
  await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
  await expect(page.getByText('Teren 1').first()).toBeVisible()
})

test('a dialog that is still loading ignores impatient taps, but not Escape or the back button', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const release = await holdRequests(page, '**/assets/ModalCourtReservation-*.js')
  await page.goto('/courts')
  const dialog = page.getByRole('dialog')
  const book = page.getByRole('button', { name: 'Rezerviraj' }).first()
  // The second tap uses coordinates because a locator's click would wait until the button is no
  // longer covered by the dialog.
  const { x, y } = (await book.boundingBox())!
  // Both ways of closing are tried while the dialog's code is still held, and each round must
  // leave no dialog behind for the next.
  for (const close of [() => page.keyboard.press('Escape'), () => page.goBack()]) {
    await book.click()
    await expect(dialog).toHaveCount(1)
    await page.waitForTimeout(600)
    await page.mouse.click(x + 10, y + 10)
    await expect(dialog).toHaveCount(1)
    await close()
    await expect(dialog).toHaveCount(0)
  }
  await book.click()
  release()
  await expect(dialog.getByRole('heading', { name: 'Rezervacija' })).toBeVisible()
})

test('a member who opens a dialog from an old release can reload the page, and is asked before unsaved text is lost', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/classified/new')
  // The menu and the question about unsaved text are needed after scripts stop being served, so
  // their files must have arrived by now.
  await page.waitForFunction(() => ['/MainMenu-', '/ModalConfirmationLeave-'].every(file => performance.getEntriesByType('resource').some(({ name }) => name.includes(file))))
  await page.waitForLoadState('networkidle')
  const title = page.getByRole('textbox').first()
  await title.fill('Reket')
  // Web servers return the start page for files that no longer exist.
  await page.route('**/assets/*.js', route => route.fulfill({ contentType: 'text/html', body: '<!doctype html>' }))
  await nav(page).getByRole('button', { name: 'Izbornik' }).click()
  // Tries to open the dialog whose file is unavailable, follows the message about it, and answers
  // the question. `exact` is needed because names otherwise match as parts of longer ones, and
  // `Da` and `Ne` are very short.
  const reload = async (choice: string) => {
    await page.getByRole('button', { name: 'Promijeni jezik' }).click()
    await page.getByRole('button', { name: 'nije učitan' }).click()
    await page.getByRole('dialog').getByRole('button', { name: choice, exact: true }).click()
  }
  await reload('Ne')
  await expect(title).toHaveValue('Reket')
  // The reload needs working scripts again, so just the language dialog's file keeps failing. An
  // empty title afterwards shows that the page really started anew.
  await page.unroute('**/assets/*.js')
  await page.route('**/assets/ModalLanguange-*.js', route => route.abort())
  await reload('Da')
  await expect(title).toHaveValue('')
})

/**
 * Sees just the frames that arrive after the call, so it has to be called before the action that
 * causes the message.
 */
const waitForMessage = (socket: WebSocket, pattern: RegExp) =>
  socket.waitForEvent('framereceived', { predicate: ({ payload }) => pattern.test(String(payload)) })

/** Resolves with the socket when the window has subscribed to its user's notifications and loaded their number. */
async function waitForSubscription(window: Page) {
  // The number may arrive before or after the subscription, so its wait begins first and is
  // awaited last.
  const numberLoaded = window.waitForResponse('**/v2/notification/number')
  const socket = await window.waitForEvent('websocket')
  await waitForMessage(socket, /subscription_succeeded.+App\.User/)
  await numberLoaded
  return socket
}

test('each window counts a new notification once, and only for the signed-in user', async ({ page, context }) => {
  const notify = async (user: number) => expect((await page.request.post('/sample/notify', { data: { user, message: 'Kiša' } })).ok()).toBe(true)
  const count = (window: Page) => nav(window).locator('.count')
  // Without a badge the count of elements is 0, and that 0 is returned as the number of unread
  // notifications.
  const unread = async (window: Page) => (await count(window).count()) && parseInt(await count(window).innerText())

  await signIn(page, 'member@example.com')
  const second = await context.newPage()
  // `waitForSubscription` must already be listening when the navigation opens the socket, hence
  // the pair in `Promise.all`.
  for (const window of [page, second]) await Promise.all([waitForSubscription(window), window.goto('/')])
  // Opens a page with another layout and goes back, so that the top bar mounts again.
  await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
  await expect(page).toHaveURL('/courts')
  await page.goBack()
  await expect(page).toHaveURL('/')

  const { id: member } = await storedUser(page)
  const before = await unread(second)
  // Both windows are compared with the number read from the second one. Starting from 3, they must
  // show 4 and then 5.
  for (const number of [1, 2]) {
    await notify(member)
    for (const window of [page, second]) await expect.poll(() => unread(window)).toBe(before + number)
  }

  await nav(page).getByRole('button', { name: 'Marko Lisičar' }).click()
  await page.getByRole('button', { name: 'Odjavi se' }).click()
  await page.getByPlaceholder('E-mail').fill('other@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  const [socket] = await Promise.all([waitForSubscription(page), page.getByRole('button', { name: 'Prijavi se' }).click()])
  await expect(nav(page)).toBeVisible()
  const { id: other } = await storedUser(page)
  const start = await unread(page)
  const arrived = waitForMessage(socket, /NotificationCreated/)
  // The former user's notification goes first. If this window still listened to it, the number
  // would end at `start + 2`.
  await notify(member)
  await notify(other)
  await arrived
  await expect.poll(() => unread(page)).toBe(start + 1)
  // The poll stops at the first match, so a short pause and a second reading catch a count that
  // rises once more.
  await page.waitForTimeout(200)
  expect(await unread(page)).toBe(start + 1)
})
