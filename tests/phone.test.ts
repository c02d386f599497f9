/*
 * The tests run the web application in a browser page that has a fake Capacitor bridge, so the
 * application behaves as it does inside an Android shell. An init script installs the bridge, and
 * the tests drive it from outside: send fires a native event at the registered listeners, and
 * count tells how often a plug-in method was called. The call log and the listener list live in
 * the page's window, so a full page load starts both afresh. simulatePhone has to come before the
 * page is opened, because an init script affects later loads.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './app'

interface SimulatedPhone {
  /** "<plug-in>.<method>" of each call. */
  calls: string[]
  /** Returns the number of listeners. */
  send: (event: string, data?: object) => number
}

/** Simulates the native side of an Android build: the responses and events of its plug-ins. */
async function simulatePhone(page: Page) {
  // Runs in every new document before the page's own scripts, so the bridge is there when
  // Capacitor starts. Playwright sends the function as text, so it can't use variables from
  // outside its body.
  await page.addInitScript(() => {
    // The keys also decide which methods exist, because PluginHeaders is built from them. A
    // plug-in method that the application starts to use needs an entry here, even if its response
    // is empty.
    const responses: Record<string, Record<string, object>> = {
      App: { getInfo: { version: '13.20' }, exitApp: {} },
      SplashScreen: { hide: {} },
      TextZoom: { get: { value: 1.3 }, set: {} },
      PushNotifications: { checkPermissions: { receive: 'granted' }, register: {}, unregister: {}, createChannel: {} },
    }
    const listeners: { event: string; callback: (data: object) => void }[] = []
    const calls: string[] = []
    Object.assign(window, {
      androidBridge: {},
      Capacitor: {
        getPlatform: () => 'android',
        PluginHeaders: Object.entries(responses).map(([name, methods]) => ({
          name,
          methods: [
            ...Object.keys(methods).map(method => ({ name: method, rtype: 'promise' })),
            ...['addListener', 'removeListener'].map(method => ({ name: method, rtype: 'callback' })),
          ],
        })),
        // Logs the call before looking up the response and ignores further arguments. Adding a
        // listener goes through nativeCallback, so it doesn't appear in the log.
        nativePromise: async (plugin: string, method: string) => {
          calls.push(`${plugin}.${method}`)
          return responses[plugin]![method]
        },
        nativeCallback: (
          _: string,
          method: string,
          { eventName, callbackId }: { eventName: string; callbackId?: string },
          callback: () => void,
        ) => {
          // The index in the list serves as the callback id: push returns the new length, so the
          // first listener gets "0" and the second "1".
          if (method === 'addListener') return String(listeners.push({ event: eventName, callback }) - 1)
          // Blanks the entry instead of deleting it, since a deletion would shift the indexes that
          // later listeners hold as ids.
          listeners[Number(callbackId)]!.event = ''
        },
      },
      phone: {
        calls,
        // The filter makes a copy first, so a listener added by one of the callbacks neither gets
        // this event nor counts in the result.
        send(event: string, data = {}) {
          const called = listeners.filter(listener => listener.event === event)
          called.forEach(({ callback }) => callback(data))
          return called.length
        },
      },
    })
  })
  // Passes the function to the page as source text and rebuilds it there, so work may use nothing
  // but its two parameters. This is why the event or call name travels in given:
  // count('App.exitApp') runs its filter with ['App.exitApp'].
  const phone = <T>(work: (phone: SimulatedPhone, given: [string, object?]) => T, ...given: [string, object?]) =>
    page.evaluate(([source, values]) => new Function('phone', 'given', `return (${source})(phone, given)`)(
      (window as unknown as { phone: SimulatedPhone }).phone, values), [work.toString(), given] as const) as Promise<T>
  // An attempt that reaches no listener has no effect, so repeating send doesn't deliver an event
  // twice. count reads the log once without waiting, so callers poll it.
  return {
    // Repeats the event until there is a listener for it.
    send: (event: string, data?: object) =>
      expect.poll(() => phone(({ send }, [name, value]) => send(name, value), event, data)).toBeGreaterThan(0),
    count: (call: string) => phone(({ calls }, [name]) => calls.filter(made => made === name).length, call),
  }
}

test('a member opens the phone application in their club, gets push messages and uses the back button', async ({ page }) => {
  const { send, count } = await simulatePhone(page)
  /** Repeats the event until the check succeeds: a layout needs a moment to add its listener. */
  const pressBack = (check: () => Promise<void>) => expect(async () => {
    // Any listener satisfies send, even one that doesn't belong to the current layout, so the
    // check decides whether the press worked.
    await send('backButton')
    await check()
  }).toPass()
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await expect(page.getByRole('navigation').first()).toContainText('TK Jelenovac')
  const once = ['PushNotifications.register', 'SplashScreen.hide', 'TextZoom.set', 'PushNotifications.createChannel']
  // Counts can only grow within a page load, so a step that has run twice can't come back to 1.
  await expect.poll(() => Promise.all(once.map(count))).toEqual([1, 1, 1, 1])

  // The wait starts before the event is sent; a request made earlier than waitForRequest would be
  // missed.
  const registration = page.waitForRequest('**/v2/notification/subscribe')
  await send('registration', { value: 'token' })
  expect((await registration).postDataJSON()).toEqual({ token: 'token', source: 'android' })

  // The layout changes twice, but a message is shown only once.
  await send('pushNotificationActionPerformed', { notification: { data: { url: '/courts' } } })
  await expect(page).toHaveURL('/courts')
  await pressBack(() => expect(page).toHaveURL('/'))
  await send('pushNotificationReceived', { body: 'Kiša' })
  await expect(page.getByText('Kiša')).toHaveCount(1)

  // The page is at '/' again, where the next press is expected to leave the application.
  await pressBack(() => expect.poll(() => count('App.exitApp')).toBe(1))
})

test('a member signs out of the phone application, which then gets push messages only for the next user', async ({ page }) => {
  const { count } = await simulatePhone(page)
  // Gives the pair [register, unregister], which goes from [1, 0] to [1, 1] at sign-out and to [2,
  // 1] at the next sign-in. The sums hold only if no full page load empties the log in between.
  const calls = () => Promise.all(['register', 'unregister'].map(name => count(`PushNotifications.${name}`)))
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await expect.poll(calls).toEqual([1, 0])
  await page.getByRole('button', { name: /Marko/ }).click()
  await page.getByRole('button', { name: 'Odjavi se' }).click()
  await expect.poll(calls).toEqual([1, 1])
  await page.getByPlaceholder('E-mail').fill('cashier@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  await expect.poll(calls).toEqual([2, 1])
})

test('a member opens a link in the phone application', async ({ page }) => {
  const { send } = await simulatePhone(page)
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await expect(page.getByRole('navigation').first()).toBeVisible()
  // The path and the query of the link are expected to survive, while the host gives way to that
  // of the page.
  await send('appUrlOpen', { url: 'https://jelenovac.localhost/login/reset/abc?email=ana@mail.localhost' })
  await expect(page).toHaveURL('/login/reset/abc?email=ana@mail.localhost')
})

test('a new user sees the sign-in page first, and the reason when a social sign-in fails', async ({ page }) => {
  const { send, count } = await simulatePhone(page)
  await page.goto('/')
  await expect(page).toHaveURL(/\/login$/)
  await expect.poll(() => count('SplashScreen.hide')).toBe(1)
  await send('appUrlOpen', { url: 'https://jelenovac.localhost/login/social/error?message=Otkazano' })
  await expect(page.getByRole('alert')).toHaveText('Otkazano')
})

test('a member who returns to the application sees new notifications, and the menu closes after choosing another club', async ({ page, context }) => {
  const { send } = await simulatePhone(page)
  await signIn(page, 'member@example.com')
  await page.goto('/')
  const unread = page.getByRole('navigation').first().locator('.count')
  await expect(unread).toContainText('5')
  // Replaced only after the 5 is visible, so a 6 proves that the number was requested again.
  await context.route('**/v2/notification/number', route => route.fulfill({ json: 6 }))
  // The listener is added a moment after the page is shown.
  await expect(async () => {
    await send('appStateChange', { isActive: true })
    // The short timeout ends a fruitless attempt early, so that the event is sent again.
    await expect(unread).toContainText('6', { timeout: 1000 })
  }).toPass()

  await page.getByRole('button', { name: 'Izbornik' }).click()
  await page.getByRole('button', { name: 'Promijeni klub' }).click()
  await page.getByRole('button', { name: 'TK Kvarner' }).click()
  await expect(page.getByRole('navigation').first()).toContainText('TK Kvarner')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a member is asked before a notification or another club discards unsaved input', async ({ page }) => {
  const { send } = await simulatePhone(page)
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  // An exact match keeps short names such as 'Da' and 'Ne' from matching parts of longer ones.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
  const confirm = async (answer: string) => {
    await press(answer)
    // Waits until the question is gone, so the next step doesn't meet it while it closes.
    await expect(page.getByRole('button', { name: answer, exact: true })).toHaveCount(0)
  }
  for (const name of ['Unesi rezultat', 'Prijateljski meč']) await press(name)
  await page.getByPlaceholder('Pronađi protivnika').fill('Habulin')
  await press('Ines Habulin')
  await page.getByRole('group').first().getByRole('button', { name: '6', exact: true }).click()
  // 'Ne' must keep the entered result, which the second round checks by looking for 'Sljedeći set'
  // again. 'Da' must open the address of the notification, checked after the loop.
  for (const answer of ['Ne', 'Da']) {
    await expect(page.getByRole('button', { name: 'Sljedeći set' })).toBeVisible()
    await send('pushNotificationActionPerformed', { notification: { data: { url: '/classified/new' } } })
    await confirm(answer)
  }
  await expect(page).toHaveURL('/classified/new')
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.getByLabel('Naziv oglasa').fill('Reket')
  for (const answer of ['Ne', 'Da']) {
    await expect(page.getByRole('navigation').first()).toContainText('TK Jelenovac')
    for (const name of ['Izbornik', 'Promijeni klub', 'TK Kvarner']) await press(name)
    await confirm(answer)
    // After 'Da' the form has been left, so its value can be checked for 'Ne' alone.
    if (answer === 'Da') continue
    await page.keyboard.press('Escape')
    await expect(page.getByLabel('Naziv oglasa')).toHaveValue('Reket')
  }
  await expect(page.getByRole('navigation').first()).toContainText('TK Kvarner')
  await expect(page).toHaveURL('/')
})
