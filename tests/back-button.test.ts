/*
 * Walks through the application in a real browser and checks what the history, the focus and
 * unsaved input are like after a step back, a step forward or another way out. Each test signs in
 * by cookie before it loads its first page, and builds the history it needs with its own visits.
 * Steps made with history.back() inside the page only start the move, so the expectations after
 * them, which retry, do the waiting. The tables returns and exits hold ways to move, and a loop
 * turns every row into a test of its own.
 */
import type { Page } from '@playwright/test'
import { expect, holdRequests, signIn, signInAdminInCroatian, test } from './app'

test('the back button returns to the same position in a list', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/player/6/payments')
  const rows = page.getByRole('main').locator('a.line')
  await expect(rows).toHaveCount(20)
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(40)
  // Index 35 is the 36th row, which exists only once the second batch of 20 has loaded. A list
  // restored with just its first 20 rows would fail below.
  await rows.nth(35).evaluate(row => row.scrollIntoView({ block: 'center' }))
  const text = await rows.nth(35).innerText()
  // A real click would scroll first.
  await page.getByRole('navigation').first().getByRole('link', { name: 'TK Jelenovac' }).dispatchEvent('click')
  await expect(page).toHaveURL('/en')
  await page.goBack()
  await expect(rows.nth(35)).toBeInViewport()
  // The text is compared too, because a different payment could be standing at index 35.
  expect(await rows.nth(35).innerText()).toBe(text)
})

test('the back button restores the chosen category of the shop and the open tab of a league and of the notifications', async ({ page }) => {
  await signIn(page, 'member@example.com')
  // Waits for the start page before going back. Without that, the step back could run before the
  // link has added its history entry, and would leave from the wrong page.
  const leaveAndReturn = async (address: string) => {
    await page.getByRole('navigation').first().getByRole('link', { name: 'TK Jelenovac' }).click()
    await expect(page).toHaveURL('/')
    await page.goBack()
    await expect(page).toHaveURL(address)
  }
  await page.goto('/shop')
  const category = page.getByRole('button', { name: 'Loptice' })
  await category.click()
  await leaveAndReturn('/shop')
  await expect(category).toHaveAttribute('aria-pressed', 'true')
  await expect(page.getByRole('main').getByRole('link', { name: /lopt/i }).first()).toBeVisible()

  await page.goto('/liga/1')
  // Both tabs are tried on the same page, so in the second round the newly chosen tab has to
  // replace the one that was restored in the first.
  for (const name of ['Info', 'Poruke']) {
    const tab = page.getByRole('tab', { name })
    await tab.click()
    await leaveAndReturn('/liga/1')
    await expect(tab).toHaveAttribute('aria-selected', 'true')
    await expect(page.getByRole('tabpanel', { name })).toBeVisible()
  }

  await page.goto('/notification')
  const bookings = page.getByRole('tab', { name: 'Rezervacije' })
  await bookings.click()
  await leaveAndReturn('/notification')
  await expect(bookings).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('button', { name: /Rezerviran je teren/ }).first()).toBeVisible()
})

test('the heading of a new page has the focus, and going back restores the focus', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player')
  // The locator is looked up again after the return, so the same position in the list must hold
  // the focus then.
  const player = page.getByRole('main').getByRole('link').nth(5)
  await player.press('Enter')
  await expect(page).toHaveURL(/\/player\/\d+$/)
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  await page.goBack()
  await expect(player).toBeFocused()

  // This page adds "#0" to its address.
  await page.getByRole('button', { name: 'Izbornik' }).press('Enter')
  await page.getByRole('dialog').getByRole('link', { name: 'Lige' }).press('Enter')
  await expect(page).toHaveURL('/liga#0')
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
})

test('the back button closes a dialog, also on the first page, and then leaves the page', async ({ page }) => {
  await signIn(page, 'member@example.com')
  // Puts a known entry below the first page of the application, so that the last step of the test
  // has somewhere to arrive.
  await page.goto('about:blank')
  await page.goto('/courts')
  const menu = page.getByRole('dialog')
  // The second round shows that closing the dialog once leaves the history fit for doing it again.
  // The word is also the message of a failed check.
  for (const time of ['once', 'twice']) {
    await page.getByRole('button', { name: 'Izbornik' }).click()
    await expect(menu, time).toBeVisible()
    await page.evaluate(() => history.back())
    await expect(menu).toBeHidden()
    await expect(page).toHaveURL('/courts')
  }
  await page.getByRole('navigation').first().getByRole('link', { name: 'TK Jelenovac' }).click()
  await expect(page).toHaveURL('/')
  await page.evaluate(() => history.back())
  await expect(page).toHaveURL('/courts')

  // Closing a dialog keeps the pages for the forward button.
  await page.getByRole('button', { name: 'Izbornik' }).click()
  await page.evaluate(() => history.back())
  await expect(menu).toBeHidden()
  await page.evaluate(() => history.forward())
  await expect(page).toHaveURL('/')
  await page.evaluate(() => history.back())
  await expect(page).toHaveURL('/courts')
  // One step from the courts reaches the blank page, so the dialogs opened and closed there have
  // left no entries that the user would have to step through.
  await page.evaluate(() => history.back())
  await expect(page).toHaveURL('about:blank')
})

test('a user leaves the application, goes forward again and opens a page, and the back button returns from it', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('about:blank')
  await page.goto('/')
  await page.getByRole('button', { name: 'Izbornik' }).click()
  await page.evaluate(() => history.back())
  await expect(page.getByRole('dialog')).toBeHidden()
  await page.evaluate(() => history.back())
  await expect(page).toHaveURL('about:blank')
  await page.goForward()
  const courts = page.getByRole('link', { name: 'Rezervacija terena' })
  await courts.click()
  await expect(page).toHaveURL('/courts')
  // The link belongs to the start page. Seeing it disappear first gives its return below a
  // meaning: the content has changed, not just the address.
  await expect(courts).toBeHidden()
  await page.evaluate(() => history.back())
  await expect(courts).toBeVisible()
})

/**
 * Each row has a part of the test title and a way back from the open menu of the first page. Both
 * ways must end on the floor, because the test continues from there.
 */
const returns: [string, (page: Page) => Promise<unknown>][] = [
  ['a step back that leads nowhere', async page => {
    await page.keyboard.press('Escape')
    await expect(page.getByRole('dialog')).toBeHidden()
    await page.evaluate(() => history.back())
  }],
  ['a jump over several pages', async page => {
    await page.getByRole('dialog').getByRole('link', { name: 'Igrači' }).click()
    await expect(page).toHaveURL('/player')
    // The floor has the address "/" as well, so the address can't tell it from the first page. The
    // test reads history.state for that.
    await page.evaluate(() => history.go(-2))
    await expect(page).toHaveURL('/')
    // A click or key press there keeps the pages for the forward button.
    await page.keyboard.press('Alt')
    await page.evaluate(() => history.go(2))
    await expect(page).toHaveURL('/player')
    // Goes down once more, because the forward jump was only a check and the test expects to start
    // from the floor.
    await page.evaluate(() => history.go(-2))
  }],
]
for (const [name, goBack] of returns) {
  test(`after ${name}, the back button closes a dialog on the next page, and then returns to the first one`, async ({ page: mail, context, baseURL }) => {
    await signIn(mail, 'member@example.com')
    // A link with a new tab gives the application a history without earlier pages. The tab shares
    // the browser context, and with it the sign-in cookie.
    await mail.setContent(`<a href="${baseURL}" target="_blank" rel="noopener">Klub</a>`)
    // The wait for the tab starts together with the click, so the event can't be missed.
    const [page] = await Promise.all([context.waitForEvent('page'), mail.getByRole('link').click()])
    await page.getByRole('button', { name: 'Izbornik' }).click()
    await goBack(page)
    // The browser is now on the floor, below the first page.
    await page.waitForFunction(() => history.state.isFloor)
    await page.getByRole('main').getByRole('link', { name: 'Rezultati' }).first().click()
    await page.getByRole('button', { name: 'Unesi rezultat' }).click()
    await expect(page.getByRole('dialog')).toBeVisible()
    await page.evaluate(() => history.back())
    await expect(page.getByRole('dialog')).toBeHidden()
    await expect(page).toHaveURL('/result')
    await page.evaluate(() => history.back())
    await expect(page).toHaveURL('/')
  })
}

test('the back button asks each time before unsaved input is lost, also on the first page', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('about:blank')
  await page.goto('/classified')
  await page.getByRole('link', { name: 'Objavi oglas' }).first().click()
  const question = page.getByRole('dialog').filter({ hasText: 'Niste spremili podatke' })
  // The first round reaches the form by a link from the list, the second loads it directly above
  // the blank page. The second value is where "Da" must lead.
  for (const [first, before] of [[false, /\/classified$/], [true, 'about:blank']] as const) {
    if (first) await page.goto('about:blank').then(() => page.goto('/classified/new'))
    await page.getByLabel('Naziv oglasa').fill('Reket')
    // "Ne" comes first: it must keep the input, and the next step back must ask again.
    for (const answer of ['Ne', 'Da']) {
      await page.evaluate(() => history.back())
      await question.getByRole('button', { name: answer, exact: true }).click()
      await expect(question).toBeHidden()
      if (answer === 'Ne') await expect(page.getByLabel('Naziv oglasa')).toHaveValue('Reket')
    }
    await expect(page).toHaveURL(before)
  }
})

/**
 * Clicks in the given order, because a later button may appear only after an earlier one was
 * clicked.
 */
const press = async (page: Page, ...names: (string | RegExp)[]) => {
  for (const name of names) await page.getByRole('button', { name }).click()
}
async function typeCity(page: Page) {
  await signInAdminInCroatian(page)
  // Gives the back button a page of the application to return to.
  await page.goto('/info')
  await page.goto('/player/6/edit')
  const city = page.getByLabel('Mjesto')
  await city.fill('Varaždinske Toplice')
  const browserAsked: string[] = []
  // With a listener in place, Playwright leaves the dialog to it, and the page would hang if it
  // weren't answered. Accepting lets the page go.
  page.on('dialog', dialog => {
    browserAsked.push(dialog.type())
    dialog.accept()
  })
  // The array is filled later by the listener, so callers read it after they have tried to leave.
  return { city, browserAsked }
}

/**
 * Each row has a name, a way to leave the form and the address expected after "Da". The pattern
 * for another user rejects ids that start with 6: /player/12/edit matches, /player/6/edit doesn't.
 */
const exits: [string, (page: Page) => Promise<unknown>, string | RegExp][] = [
  ['the back button', page => page.evaluate(() => history.back()), '/info'],
  ['a link', page => page.getByRole('navigation').first().getByRole('link', { name: 'TK Jelenovac' }).click(), '/'],
  ['the same page of another user', page => press(page, /Lidija/).then(() => page.getByRole('link', { name: 'Uredi profil' }).click()), /\/player\/(?!6)\d+\/edit$/],
  ['another club', page => press(page, 'Izbornik', 'Promijeni klub', 'TK Kvarner'), /kvarner\.localhost/],
  ['the portal', page => press(page, 'Izbornik', 'moj.velmora'), /portal\.localhost/],
  ['the sign-out', page => press(page, /Lidija/, 'Odjavi se'), /\/login$/],
]
for (const [name, leave, destination] of exits) {
  test(`${name} asks once before unsaved input is lost`, async ({ page }) => {
    const { city, browserAsked } = await typeCity(page)
    for (const answer of ['Ne', 'Da']) {
      await leave(page)
      const question = page.getByRole('dialog').filter({ hasText: 'Niste spremili podatke' })
      await question.getByRole('button', { name: answer, exact: true }).click()
      await expect(question).toBeHidden()
      if (answer === 'Da') continue
      await expect(city).toHaveValue('Varaždinske Toplice')
      await expect(page).toHaveURL('/player/6/edit')
      // Closes the menu from which the exit was selected.
      while (await page.getByRole('dialog').count()) await page.keyboard.press('Escape')
    }
    await expect(page).toHaveURL(destination)
    // The application's own question must be the only one. Some exits lead to another host, where
    // the browser would otherwise ask a second time.
    expect(browserAsked).toEqual([])
  })
}

test('the browser asks before unsaved input is lost if the application’s own dialog can’t be loaded', async ({ page }) => {
  // Set before the first page loads, so the dialog's script can't have been fetched already.
  await page.route('**/assets/ModalConfirmationLeave-*.js', route => route.abort())
  await signInAdminInCroatian(page)
  await page.goto('/player/6/edit')
  const city = page.getByLabel('Mjesto')
  await city.fill('Varaždinske Toplice')
  for (const answer of ['dismiss', 'accept'] as const) {
    const question = page.waitForEvent('dialog')
    // The click isn't awaited yet: the browser's dialog blocks the page, and the click may finish
    // only after the answer. Awaiting it first could wait forever.
    const click = page.getByRole('navigation').first().getByRole('link', { name: 'TK Jelenovac' }).click()
    await (await question)[answer]()
    await click
    if (answer === 'dismiss') await expect(city).toHaveValue('Varaždinske Toplice')
  }
  await expect(page).toHaveURL('/')
})

test('the browser asks before a reload if there is unsaved input', async ({ page }) => {
  const { browserAsked } = await typeCity(page)
  // The reload gets through because the listener from typeCity accepts the browser's question.
  await page.reload()
  expect(browserAsked).toEqual(['beforeunload'])
})

test('a page that loads slowly shows a loading animation', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  await expect(page.getByText('Teren 1').first()).toBeVisible()
  // Holds the script of the next page only, after the courts are shown, so the loading state lasts
  // until release() is called.
  const release = await holdRequests(page, '**/assets/info-*.js')
  await page.getByRole('button', { name: 'Izbornik' }).click()
  await page.getByRole('dialog').getByRole('link', { name: 'O aplikaciji' }).click()
  const ball = page.locator('.loading .ball')
  await expect(ball).toBeVisible()
  // offsetLeft is a layout position and ignores CSS transforms, so this sees movement only if the
  // animation changes the layout.
  const position = () => ball.evaluate(({ offsetLeft }: HTMLElement) => offsetLeft)
  const before = await position()
  await expect.poll(position).not.toBe(before)
  release()
  await expect(page).toHaveURL('/info')
  await expect(ball).toBeHidden()
})

test('a user changes the language, and going back keeps it', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
  await expect(page.getByRole('heading', { name: 'Teren 1' })).toBeVisible()
  await page.getByRole('button', { name: 'Izbornik' }).click()
  await page.getByRole('button', { name: 'Promijeni jezik' }).click()
  await page.getByRole('link', { name: 'English' }).click()
  await expect(page).toHaveURL('/en/courts')
  await page.goBack()
  // The entry below was visited as "/", yet it opens in English. One step is enough, so the change
  // of language has left no extra entry for the courts.
  await expect(page).toHaveURL('/en')
  await expect(page.getByRole('main').getByRole('link', { name: 'Court Booking' })).toBeVisible()
})
