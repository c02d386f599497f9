/*
 * Checks the court schedule as members and cashiers use it: moving between days, booking,
 * cancelling, charging, and stopping play. Most tests sign in, open /courts and step to a day with
 * the arrow buttons, then compare the heading with a date counted from today. Changes made by
 * somebody else come from bookAsAdmin, which calls the API directly, or from a second signed-in
 * page, and the first page has to pick them up. The sizes, browser storage and page texts that
 * some tests alter are set up within the test or block that needs them.
 */
import type { Page } from '@playwright/test'
import { apiClient, expect, openAs, signIn, test } from './app'

/**
 * The en-CA locale writes dates as year-month-day in the local time zone, while toISOString would
 * use UTC and could name the neighbouring day around midnight. A negative number gives a past day.
 */
const isoDate = (daysAhead: number) => new Date(Date.now() + daysAhead * 86_400_000).toLocaleDateString('en-CA')
/**
 * Swaps month and day and drops the year: 2025-03-07 becomes "07.03.", with the leading zeros
 * kept.
 */
const shownDate = (daysAhead: number) => isoDate(daysAhead).replace(/\d+-(\d+)-(\d+)/, '$2.$1.')

const next = (page: Page) => page.getByRole('button', { name: 'Sljedeći dan' })
const back = (page: Page) => page.getByRole('button', { name: 'Prethodni dan' })
const heading = (page: Page) => page.getByRole('heading', { level: 1 })
/**
 * The heading must match exactly, since a substring match for "Teren 1" would also accept a name
 * such as "Teren 10".
 */
const court = (page: Page, name: string) => page.getByRole('listitem').filter({ has: page.getByRole('heading', { name, exact: true }) })

/** Books court 4 as an administrator, while the page of another user is open. */
const bookAsAdmin = async (page: Page, date: string, time: number) =>
  (await apiClient(page))('POST', 'reservation', { date, times: [{ time }], players: [{ id: 30 }], type: 'in_behalf', court_id: 4, repeat: 0, name: '' })

test('a member opens the days that their membership allows, and sees a message after the last one', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  await expect(heading(page)).toContainText(shownDate(0))
  // For a member the arrow back from today does nothing, unlike for the cashier in the next test.
  await back(page).click()
  await expect(heading(page)).toContainText(shownDate(0))
  for (let i = 0; i < 7; i++) await next(page).click()
  await expect(heading(page)).toContainText(shownDate(7))
  // Day 7 is still within the membership, so the message must not be there yet.
  await expect(page.getByText('7 dana unaprijed')).toHaveCount(0)
  // Quick clicks also count after the last day, which changes how the arrow looks.
  await next(page).dblclick()
  // Both clicks of the double click count: 7 + 2 = 9.
  await expect(heading(page)).toContainText(shownDate(9))
  await expect(page.getByText('Vaše članstvo „Godišnja” omogućuje rezervaciju 7 dana unaprijed').last()).toBeVisible()

  // Choosing another day on the page of a single court doesn't change the day of the courts page.
  await page.getByRole('link', { name: 'Teren 1' }).click()
  // Waits for the page of the single court. Without this, the next click could still hit the arrow
  // of the courts page and change the day that the test expects to stay.
  await expect(page.getByRole('heading', { name: 'Raspored' })).toBeVisible()
  await back(page).click()
  await page.getByRole('link', { name: 'Tereni' }).click()
  await expect(heading(page)).toContainText(shownDate(9))
})

test('a cashier opens past days and sees new bookings at once; a day that fails to load shows no slots', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto('/courts')
  await expect(page.getByRole('button', { name: 'Prekid igre' })).toBeVisible()
  await back(page).click()
  await expect(heading(page)).toContainText(shownDate(-1))
  // One click leads from yesterday to today, and the five in the loop to day 5.
  await next(page).click()
  for (let i = 0; i < 5; i++) await next(page).click()
  await expect(heading(page)).toContainText(shownDate(5))

  const card = court(page, 'Teren 4')
  // count() reads the page at once without waiting, so the slots must have loaded before it. A
  // count taken too early would make the comparison with booked + 1 wrong.
  await expect(page.locator('.court-cards')).toHaveAttribute('aria-busy', 'false')
  const booked = await card.getByText('Rezervirano').count()
  await bookAsAdmin(page, isoDate(5), 1200)
  // The page isn't reloaded after the booking. Comparing with the earlier count makes the check
  // independent of how many bookings the day already had.
  await expect(card.getByText('Rezervirano')).toHaveCount(booked + 1)

  await page.route('**/v2/court?**', route => route.abort())
  await next(page).click()
  const failed = page.getByRole('alert')
  await expect(failed).toBeVisible()
  // The slots of the previous day must not remain under the heading of a day that failed to load.
  await expect(card).toHaveCount(0)
  // The route is removed before the button in the alert is pressed, so that the second attempt can
  // succeed.
  await page.unroute('**/v2/court?**')
  await failed.getByRole('button').click()
  await expect(card).toBeVisible()
  await expect(failed).toHaveCount(0)
})

test('a member adds a partner to a booking, and cancels it after confirming', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  for (let i = 0; i < 3; i++) await next(page).click()
  await page.getByRole('button', { name: 'Prikaži detaljno' }).click()
  // Finds the booking by its cancel button. As the locator is evaluated at each use, it works on
  // the courts page and later on the page of the single court.
  const own = page.getByRole('listitem').filter({ has: page.getByRole('button', { name: 'Otkaži' }) })
  // In the detailed view the names and the columns of the courts are in separate elements. The
  // position of the column among its siblings therefore tells which name link belongs to the
  // booking.
  const index = await page.locator('.court-column', { has: own }).evaluate(column => [...column.parentElement!.children].indexOf(column))
  await page.locator('.court-names a').nth(index).click()
  await expect(page.getByRole('heading', { name: 'Raspored' })).toBeVisible()

  await own.getByRole('button', { name: 'Dodaj igrača' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Andrej Nemčić' }).click()
  await expect(page.getByText('Uspješno ste rezervirali teren')).toBeVisible()
  await expect(own.locator('.slot-person')).toHaveText(['Marko Lisičar', 'Andrej Nemčić'])

  await own.getByRole('button', { name: 'Otkaži' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ne' }).click()
  // This click works because "Ne" has left the booking in place, with its cancel button.
  await own.getByRole('button', { name: 'Otkaži' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Da' }).click()
  await expect(page.getByText('Uspješno ste otkazali rezervaciju')).toBeVisible()
  await expect(own).toHaveCount(0)
})

/** Opens the address as if the application had last been used ten minutes ago. */
async function returnTo(page: Page, address: string) {
  await page.evaluate(() => {
    // The stored values are strings that may themselves hold JSON. Stringifying them again puts a
    // backslash before their inner quotes, which is why the pattern below looks for last_update
    // followed by a backslash and a quote.
    const text = JSON.stringify({ ...localStorage })
    // Takes 600,000 ms, or ten minutes, off each time: 1700000000000 becomes 1699999400000. The
    // rest of the text stays as it was, so it can be parsed again.
    const aged = JSON.parse(text.replace(/(last_update\\":)(\d+)/g, (_, name, time) => `${name}${Number(time) - 600_000}`))
    for (const [key, value] of Object.entries(aged)) localStorage.setItem(key, value as string)
  })
  // Navigation comes after the storage has been rewritten, so the newly loaded page starts from
  // the aged times.
  await page.goto(address)
}

test('a member who returns after ten minutes sees that play has been stopped or resumed', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  // The member's page has loaded before the cashier acts, so what it shows dates from before the
  // stop.
  await expect(next(page)).toBeVisible()
  const cashier = await openAs(browser, baseURL, 'cashier@example.com', '/courts')
  await cashier.getByRole('button', { name: 'Prekid igre' }).click()
  await cashier.getByRole('dialog').getByRole('button', { name: 'Pošalji' }).click()
  await expect(cashier.getByText('Igra prekinuta')).toBeVisible()
  await returnTo(page, '/courts')
  await expect(page.getByText('Igra prekinuta')).toBeVisible()

  await cashier.getByRole('button', { name: 'Nastavak igre' }).click()
  await cashier.getByRole('dialog').getByRole('button', { name: 'Pošalji' }).click()
  await expect(cashier.getByRole('button', { name: 'Prekid igre' })).toBeVisible()
  await returnTo(page, '/')
  // Shows that the page has been drawn. The next check would also pass on an empty page.
  await expect(page.getByRole('link', { name: 'Rezervacija terena' }).first()).toBeVisible()
  await expect(page.getByText('Prekid igre na vanjskim terenima')).toBeHidden()
})

test('a cashier stops play because of the weather and resumes it', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto('/courts')
  await page.getByRole('button', { name: 'Prekid igre' }).click()
  const dialog = page.getByRole('dialog')
  await page.route('**/v2/club/1', route => route.abort())
  await dialog.getByRole('button', { name: 'Pošalji' }).click()
  await expect(page.getByText('Došlo je do greške. Pokušajte ponovno.')).toBeVisible()
  await page.unroute('**/v2/club/1')
  // Uses the same dialog again, so the failed attempt must not have closed it.
  await dialog.getByRole('button', { name: 'Pošalji' }).click()
  await expect(dialog).toHaveCount(0)
  await expect(page.getByText('Igra prekinuta')).toBeVisible()
  await page.getByRole('button', { name: 'Nastavak igre' }).click()
  // The dialog for resuming opens with a text already filled in. The locator finds this new dialog
  // because the first one is gone by now.
  await expect(dialog.getByRole('textbox')).toHaveValue(/Vremenske prilike/)
  await dialog.getByRole('button', { name: 'Pošalji' }).click()
  await expect(page.getByRole('button', { name: 'Prekid igre' })).toBeVisible()
})

test.describe('on a large screen', () => {
  // Turns off mobile emulation and touch as well as setting the size. It applies to the tests in
  // this block.
  test.use({ viewport: { width: 1280, height: 900 }, isMobile: false, hasTouch: false })

  test('a cashier sees the same hours of all courts side by side, prints them on one page, and cancels a booking from its dialog', async ({ page }) => {
    await signIn(page, 'cashier@example.com')
    await page.goto('/courts')
    for (let i = 0; i < 5; i++) await next(page).click()
    await bookAsAdmin(page, isoDate(5), 1200)
    await page.getByRole('button', { name: 'Prikaži detaljno' }).click()

    const names = page.locator('.court-names a')
    await expect(names.filter({ hasText: 'Teren 4' })).toBeVisible()
    // Names and columns are matched by position. allInnerTexts doesn't wait, so the names must be
    // visible before this is called, which the line above ensures.
    const column = (name: string) => names.allInnerTexts().then(all => page.locator('.court-days > .times').nth(all.indexOf(name)))
    const [first, fourth] = [await column('Teren 1'), await column('Teren 4')]
    const booking = fourth.getByRole('listitem').filter({ hasText: /12:00 – 13:00/ })
    await expect(booking).toBeVisible()
    const box = (await booking.boundingBox())!
    const noon = (await first.locator('[data-time="1200"]').boundingBox())!
    // The booking at 12:00 on court 4 must start at the same height as the 12:00 slot on court 1.
    // Less than one pixel of difference is allowed for rounding.
    expect(Math.abs(box.y - noon.y)).toBeLessThan(1)
    // More than twelve hours fit on one screen.
    expect(box.height).toBeLessThan(60)

    const printed = await page.pdf({ format: 'A4' })
    // latin1 turns each byte into one character, so a pattern can search the binary file. The word
    // boundary keeps "/Type /Pages", the node that groups the pages, from being counted.
    expect(printed.toString('latin1').match(/\/Type \/Page\b/g)).toHaveLength(1)
    // A phone prints the courts outside its screen, too.
    await page.setViewportSize({ width: 390, height: 844 })
    const onPhone = page.locator('.court-days > .court-column')
    // Two of the four columns exist on a narrow screen, and switching to print media has to bring
    // in the others.
    await expect(onPhone).toHaveCount(2)
    await page.emulateMedia({ media: 'print' })
    await expect(onPhone).toHaveCount(4)
    await page.emulateMedia({ media: 'screen' })
    // The remaining steps need the large layout again.
    await page.setViewportSize({ width: 1280, height: 900 })

    await booking.getByRole('button').first().click()
    const details = page.getByRole('dialog', { name: 'Rezervacija' })
    await expect(details).toContainText('12:00')
    await page.keyboard.press('Escape')
    await expect(details).toBeHidden()

    // After the payment pane, the focus returns to the booking.
    await booking.getByRole('button', { name: /^Naplati/ }).click()
    await page.getByRole('button', { name: 'Otkaži' }).click()
    // The focus belongs on the booking itself, not on the button that opened the pane.
    await expect(booking).toBeFocused()

    await booking.getByRole('button').first().click()
    await details.getByRole('button', { name: 'Otkaži' }).click()
    // The details must be gone before the confirmation is answered, or two dialogs could match the
    // next locator.
    await expect(details).toBeHidden()
    await page.getByRole('dialog').getByRole('button', { name: 'Da' }).click()
    await expect(booking).toHaveCount(0)

    // The names of the courts stay visible while the page scrolls.
    await page.mouse.wheel(0, 600)
    await expect(names.first()).toBeInViewport()
    await fourth.locator('[data-time="1800"] button').click()
    // The page is scrolled at this point, and the dialog must still open within the visible part.
    await expect(page.getByRole('dialog').getByRole('button', { name: /^18:00 - / })).toBeInViewport()
  })
})

test('the back button returns a member to the day that was open', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  for (let i = 0; i < 3; i++) await next(page).click()
  await page.getByRole('link', { name: 'Predloži termine igraču' }).click()
  // The other page has to be open before going back, so that the history has an entry to return
  // from.
  await expect(page).toHaveURL(/terms/)
  await page.goBack()
  await expect(heading(page)).toContainText(shownDate(3))
})

/** Imitates a browser that translates the page: replaces each text node by a `<font>`, also when texts are added or changed later. */
const translatePage = (page: Page) => page.addInitScript(() => {
  // Skips blank texts, scripts, styles and whatever is already inside a font element. Without that
  // last condition each pass would wrap its own output again, and the observer would never come to
  // rest.
  const untranslated = '//body//text()[normalize-space() and not(ancestor::font or ancestor::script or ancestor::style)]'
  const translate = () => {
    // A snapshot keeps its list of nodes while they are being replaced; an iterator would become
    // invalid at the first change.
    const texts = document.evaluate(untranslated, document, null, XPathResult.ORDERED_NODE_SNAPSHOT_TYPE)
    for (let i = 0; i < texts.snapshotLength; i++) {
      const text = texts.snapshotItem(i) as Text
      const font = document.createElement('font')
      // Puts one font element inside another. The original text node leaves the document, so code
      // that still holds it and updates it changes nothing on the screen.
      font.appendChild(document.createElement('font')).append(text.data)
      text.replaceWith(font)
    }
  }
  // Observes the document because the body doesn't exist yet when an init script runs. The timeout
  // lets the script that made the change finish first.
  new MutationObserver(() => setTimeout(translate)).observe(document, { childList: true, characterData: true, subtree: true })
})

test('a cashier whose browser translates the page opens another day, and charges one of two players', async ({ page }) => {
  // Init scripts take effect on pages loaded afterwards, so this comes before signing in.
  await translatePage(page)
  await signIn(page, 'cashier@example.com')
  await page.goto('/courts')
  const translation = heading(page).locator('font > font')
  const weekday = (daysAhead: number) => new Date(Date.now() + daysAhead * 86_400_000).toLocaleDateString('hr', { weekday: 'long' })
  // The list demands exactly two texts, the date and the weekday. An old translation left behind
  // after changing the day would be an extra one and fail the check.
  await expect(translation).toHaveText([shownDate(0), weekday(0)])
  await back(page).click()
  await expect(translation).toHaveText([shownDate(-1), weekday(-1)])

  await page.getByRole('link', { name: 'Teren 1' }).click()
  const opener = page.locator('.slot-box', { hasText: 'Luka Žagar' }).getByRole('button', { name: 'Naplati' })
  await opener.click()
  await page.locator('.line', { hasText: 'Jelena Valentić' }).getByRole('button', { name: 'Odaberi' }).click()
  // The pattern asks for a digit after the word, which picks the button that shows the amount.
  await page.getByRole('button', { name: /^Naplati\s\d/ }).click()
  await opener.click()
  // One of the two players has paid, so opening the booking again must show it as partly paid.
  await expect(page.getByRole('heading', { name: 'Djelomično plaćeno' })).toBeVisible()
})
