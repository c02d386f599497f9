/*
 * Books courts through the dialog and compares what it shows with what the back end has stored.
 * Requests made with bookingApi play the other users who take slots, and read the result
 * afterwards. The dialog is opened two days ahead by clicking to the next day twice, and
 * dayAhead(2) gives the same date for requests, so the two have to change together. Hours are
 * written as 14:00 in the dialog and as 1400 in requests.
 */
import type { Page } from '@playwright/test'
import { apiClient, expect, holdRequests, signIn, test } from './app'

/**
 * setDate carries over into the next month: on 30 January, two days ahead is day 32, which becomes
 * 1 February. The text is built from local parts, because toISOString would give the UTC date,
 * which can be a different day near midnight.
 */
const dayAhead = (days: number) => {
  const day = new Date()
  day.setDate(day.getDate() + days)
  return `${day.getFullYear()}-${String(day.getMonth() + 1).padStart(2, '0')}-${String(day.getDate()).padStart(2, '0')}`
}

/** Reads slots and makes bookings in the back end, as the user with this email. */
async function bookingApi(page: Page, email: string) {
  // The token is fetched once and serves both functions. The client also expects a successful
  // response, so a refused booking fails the test right here.
  const request = await apiClient(page, email)
  return {
    // Asks the back end at each call, so it shows the state at that moment. The time is the key of
    // the slot, such as 1500.
    slot: async (court: number, day: string, time: number) => (await request('GET', `court/${court}?date=${day}`)).parsed_reservations[time],
    // All times go into one request: book(2, day, 2100, 2150) sends a single booking with two
    // entries in times.
    book: (court: number, date: string, ...times: number[]) =>
      request('POST', 'reservation', { date, court_id: court, times: times.map(time => ({ time })), players: [], repeat: 0 }),
  }
}

/** Opens the booking dialog of a court for the day after tomorrow. */
async function openCourt(page: Page, name: string) {
  await page.goto('/courts')
  for (let i = 0; i < 2; i++) await page.getByRole('button', { name: 'Sljedeći dan' }).click()
  await page.getByRole('listitem').filter({ hasText: name }).getByRole('button', { name: 'Rezerviraj' }).click()
  // The locator is looked up at each use, so it stays valid while the dialog moves through its
  // steps.
  return page.getByRole('dialog')
}

/**
 * The pattern is tied to the start of the name. Otherwise 15:00 would also find the slot before
 * it, which ends at 15:00.
 */
const slotOf = (page: Page, time: string) => page.getByRole('dialog').getByRole('button', { name: new RegExp(`^${time} - `) })

test('a member books two slots with a partner at the price of their membership', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const dialog = await openCourt(page, 'Teren 1')
  // The button "Rezerviraj" appears in the first step and again in the last, and this one locator
  // finds whichever is shown.
  const [next, book] = [dialog.getByRole('button', { name: 'Dalje' }), dialog.getByRole('button', { name: 'Rezerviraj' })]
  await expect(book).toBeDisabled()
  // The third hour exceeds the limit of two. Clicking 16:00 again below deselects it and leaves
  // 14:00 and 15:00.
  for (const time of ['14:00', '15:00', '16:00']) await slotOf(page, time).click()
  await expect(dialog.getByRole('alert')).toHaveText('Jedna rezervacija može biti maksimalno 2 sata')
  await expect(book).toBeDisabled()
  await slotOf(page, '16:00').click()

  const full = Number((await slotOf(page, '14:00').innerText()).match(/(\d+) €/)![1])
  // The reduced price is rounded for each slot, then doubled. At 15 € a slot, 13.5 becomes 14 and
  // the total 28,00 €, while rounding the sum would give 27,00 €.
  const total = `${2 * Math.round(full * 0.9)},00 €`
  await expect(dialog).toContainText(total)
  // A double click must move on by one step only, so the step for choosing a partner is still
  // expected afterwards.
  await book.dblclick()
  await expect(next).toBeEnabled()
  await dialog.getByRole('button', { name: 'Andrej Drvodelić' }).click()
  await expect(dialog).toContainText('14:00 — 16:00 h')
  await expect(dialog).toContainText(`Ukupna cijena: ${2 * full},00 € ${total}`)
  await expect(dialog).toContainText('Marko Lisičar')
  await expect(dialog).toContainText('Otkazivanje: 24 sata prije početka termina')

  const saved: string[] = []
  // Listens before the double click, so that a second booking request would be counted too.
  page.on('request', request => request.method() === 'POST' && saved.push(request.url()))
  await book.dblclick()
  await expect(page.getByText('Uspješno ste rezervirali teren')).toBeVisible()
  await expect(dialog).toBeHidden()
  expect(saved).toHaveLength(1)
  const { slot } = await bookingApi(page, 'member@example.com')
  // 15:00 is the second of the two hours, so finding the players there shows that the booking
  // covers more than its first slot.
  expect((await slot(1, dayAhead(2), 1500)).players).toMatchObject([{ display_name: 'Marko Lisičar' }, { display_name: 'Andrej Drvodelić' }])
})

test('a member cannot leave a gap of half an hour between two bookings', async ({ page }) => {
  const { book } = await bookingApi(page, 'admin@example.com')
  await book(2, dayAhead(2), 2100, 2150)
  await signIn(page, 'member@example.com')
  const dialog = await openCourt(page, 'Teren 2')
  // With the court taken from 21:00, choosing 20:00 alone would leave 20:30 free. Adding 20:30
  // below closes that gap, and the dialog moves on.
  await slotOf(page, '20:00').click()
  await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
  await expect(page.getByText('Ne možete ostaviti rupu od 30 minuta na rezervaciji terena')).toBeVisible()
  await slotOf(page, '20:30').click()
  await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
  await expect(dialog.getByRole('heading', { name: 'Dodaj suigrača' })).toBeVisible()
})

test('the back button returns through the steps of the booking dialog, then closes it', async ({ page }) => {
  await signIn(page, 'member@example.com')
  // Leaves a page below the courts, so a step back too many would show in the address at the end.
  await page.goto('/info')
  const dialog = await openCourt(page, 'Teren 1')
  await slotOf(page, '14:00').click()
  // Holding the Enter key presses the button once.
  await dialog.getByRole('button', { name: 'Rezerviraj' }).focus()
  // Repeated down calls without an up are sent as the automatic repeats of a held key.
  for (let i = 0; i < 4; i++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await expect(dialog.getByRole('heading', { name: 'Dodaj suigrača' })).toBeVisible()
  // The next step has the focus, and the Tab key doesn't leave the dialog.
  await expect(dialog).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await expect(page.locator('main :focus')).toHaveCount(0)
  await page.goBack()
  // The first step back only returns to the choice of hours, and the chosen slot must still be
  // pressed.
  await expect(slotOf(page, '14:00')).toHaveAttribute('aria-pressed', 'true')
  await page.goBack()
  await expect(dialog).toBeHidden()
  await expect(page).toHaveURL(/courts/)
})

test('a member who magnifies the booking dialog still finds its hours', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await openCourt(page, 'Teren 1')
  await expect(slotOf(page, '14:00')).toBeInViewport()
  // Playwright has no call of its own for pinch zoom, so this goes through the DevTools protocol,
  // which works only in Chromium.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Emulation.setPageScaleFactor', { pageScaleFactor: 2.5 })
  // Waits until the zoom is in effect. Otherwise the check below could pass on the page at its
  // normal size.
  await expect.poll(() => page.evaluate(() => visualViewport!.scale)).toBe(2.5)
  await expect(slotOf(page, '14:00')).toBeInViewport()
})

test('a member keeps the chosen partner and the note when the request fails or another user books the slot', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const dialog = await openCourt(page, 'Teren 1')
  const book = dialog.getByRole('button', { name: 'Rezerviraj' })
  await slotOf(page, '18:00').click()
  await book.click()
  await dialog.getByRole('button', { name: 'Andrej Drvodelić' }).click()
  await dialog.getByLabel('Napomena').fill('Nove loptice')

  await page.route('**/v2/reservation', route => route.abort())
  await book.click()
  await expect(page.getByText('Došlo je do greške, pokušajte ponovno')).toBeVisible()
  // The route has to go before the last booking of this test, which needs to reach the back end.
  await page.unroute('**/v2/reservation')
  // The other user books while the dialog is open at its last step. Nothing is clicked in the page
  // afterwards, so the dialog must learn of it by itself.
  await (await bookingApi(page, 'admin@example.com')).book(1, dayAhead(2), 1800)
  await expect(page.getByText('Nažalost, termin je u međuvremenu rezerviran')).toBeVisible()
  await expect(slotOf(page, '18:00')).toBeDisabled()
  await expect(slotOf(page, '18:00')).toBeInViewport()
  await expect(book).toBeDisabled()
  await slotOf(page, '15:00').click()
  await book.click()
  // The partner is still chosen, so this step can be passed without selecting anyone again.
  await dialog.getByRole('button', { name: 'Dalje' }).click()
  await expect(dialog).toContainText('Andrej Drvodelić')
  await expect(dialog.getByLabel('Napomena')).toHaveValue('Nove loptice')
  await book.click()
  await expect(dialog).toBeHidden()
})

test('while other members book, an open dialog checks its court with one request at a time', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await openCourt(page, 'Teren 1')
  const checks: string[] = []
  page.on('request', request => request.url().includes('/v2/court/1?') && checks.push(request.url()))
  const release = await holdRequests(page, '**/v2/court/1?**')
  const booked = page.locator('.court-cards > li', { hasText: 'Teren 4' }).getByText('Rezervirano')
  // The court may already have bookings that day, so the three new ones are counted on top of
  // these.
  const countBefore = await booked.count()
  const { book } = await bookingApi(page, 'admin@example.com')
  for (const time of [900, 1300, 1900]) await book(4, dayAhead(2), time)
  await expect(booked).toHaveCount(countBefore + 3)
  // All three bookings are visible by now, but the first check is still held back, so no other may
  // have started.
  expect(checks).toHaveLength(1)
  release()
  // The changes that came in meanwhile share one further check: two requests in total, not one for
  // each booking.
  await expect.poll(() => checks.length).toBe(2)
})

test('an administrator books for another player, a guest, two pairs and a school group, and with a category', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  const { slot } = await bookingApi(page, 'admin@example.com')
  const dialog = page.getByRole('dialog')
  const next = dialog.getByRole('button', { name: 'Next' })
  const button = (name: string) => dialog.getByRole('button', { name, exact: true })

  // Each row has the button of a booking type, the steps that follow it and the fields the stored
  // booking must contain. Other fields of the booking are not compared.
  const types: [string, () => Promise<unknown>, Record<string, unknown>][] = [
    ['To another name', async () => {
      // Choosing a player moves on by itself. The button is needed only when a player is already
      // selected.
      await expect(next).toBeDisabled()
      await button('Andrej Drvodelić').click()
    }, { type: 'in_behalf', players: [{ display_name: 'Andrej Drvodelić' }] }],
    ['In the name of the guest', async () => {
      await dialog.getByLabel('Guest Name').fill('Ana Gost')
      await next.click()
    }, { type: 'guest', name: 'Ana Gost' }],
    ['For teams', async () => {
      await expect(next).toBeHidden()
      for (let i = 0; i < 2; i++) await dialog.getByRole('button', { name: 'Pair' }).nth(i).click()
      await next.click()
    }, { type: 'doubles' }],
    ['For tennis school', () => dialog.locator('button.line').first().click(), { type: 'school_group' }],
    ['Mark as special', async () => {
      await expect(next).toBeHidden()
      await dialog.getByRole('button', { name: /^Turnir/ }).click()
      await next.click()
    }, { type: 'special', name: '', players: [], category: { name: 'Turnir' } }],
  ]

  await page.goto('/en/courts')
  for (let i = 0; i < 2; i++) await page.getByRole('button', { name: 'Next day' }).click()
  // Every type gets its own hour on the same court, so the bookings don't collide: row 0 takes
  // 10:00 and is read back at 1000, row 4 takes 14:00 and is read back at 1400.
  for (const [i, [type, choose, expected]] of types.entries()) {
    await page.getByRole('listitem').filter({ hasText: 'Teren 1' }).getByRole('button', { name: 'Book' }).click()
    await slotOf(page, `${10 + i}:00`).click()
    await button('Book').click()
    // The name of a guest who is deselected again must not appear in the booking.
    await button('In the name of the guest').click()
    await dialog.getByLabel('Guest Name').fill('Nobody')
    await button('In the name of the guest').click()
    await button(type).click()
    await choose()
    await expect(dialog.getByRole('heading', { name: 'Confirmation' })).toBeVisible()
    await expect(dialog).not.toContainText('Nobody')
    await button('Book').click()
    await expect(dialog).toBeHidden()
    expect(await slot(1, dayAhead(2), 1000 + 100 * i), type).toMatchObject(expected)
  }
})

test('a cashier books a court weekly, except for a week in which it is taken', async ({ page }) => {
  const { book, slot } = await bookingApi(page, 'cashier@example.com')
  // Nine days ahead is one week after the day on which the dialog opens, so this blocks the second
  // date of the series.
  await book(1, dayAhead(9), 1400)
  const taken = (await slot(1, dayAhead(9), 1400)).id
  await signIn(page, 'cashier@example.com')
  const dialog = await openCourt(page, 'Teren 1')
  await slotOf(page, '14:00').click()
  await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
  await dialog.getByRole('button', { name: 'Dalje' }).click()
  await dialog.getByRole('button', { name: 'Ponavljajući termin' }).click()
  const weeks = dialog.getByRole('textbox')
  await weeks.fill('999')
  await expect(weeks).not.toHaveValue('999')
  await dialog.getByRole('button', { name: 'Broj tjedana: 2' }).click()
  await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
  await expect(dialog).toBeHidden()
  // Turns the date into the form of the message: one that ends in -04-07 becomes 07.04.
  await expect(page.getByText(`Nisu rezervirani, jer je teren zauzet: ${dayAhead(9).replace(/\d+-(\d+)-(\d+)/, '$2.$1.')}`)).toBeVisible()
  const bookings = await Promise.all([2, 9, 16, 23].map(days => slot(1, dayAhead(days), 1400)))
  // Two repeats after the first date give days 2, 9 and 16, so day 23 must stay free. Day 9 also
  // shows user 4, because the cashier made the blocking booking too. Only its unchanged id below
  // tells that it wasn't replaced.
  expect(bookings.map(({ created_by }) => created_by?.id)).toEqual([4, 4, 4, undefined])
  expect(bookings[1].id).toBe(taken)
})

test('a member books a court for a league match', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/info')
  const { slot } = await bookingApi(page, 'member@example.com')
  const { data } = await (await apiClient(page, 'member@example.com'))('GET', 'game?limit=500')
  // Looks for a game of player 6 that has neither a court nor a result. If the sample data had
  // none, reading its id below would throw.
  const open = data.find((game: { players: { id: number }[]; reservation: unknown; result: unknown }) =>
    !game.reservation && !game.result && game.players.some(({ id }) => id === 6))
  await page.goto(`/courts/reservation?game=${open.id}`)
  await page.getByRole('button', { name: 'Sljedeći dan' }).click()
  await page.getByRole('button', { name: 'Sljedeći dan' }).click()
  await page.locator('section').filter({ hasText: 'Teren 1' }).getByRole('button', { name: 'Rezerviraj' }).click()
  // The hours are chosen out of order on purpose. 16:00 is refused as a third hour and needs no
  // second click, so the booking runs from 1400 to 1600.
  for (const time of ['15:00', '14:00', '16:00']) await slotOf(page, time).click()
  await expect(page.getByText('Ne možete rezervirati termin duži od 2 sata')).toBeVisible()
  await page.getByRole('button', { name: 'Dodaj termin' }).click()
  await expect(page.getByText('Uspješno ste rezervirali teren')).toBeVisible()
  const booked = await slot(1, dayAhead(2), 1400)
  expect(booked).toMatchObject({ start_time: 1400, end_time: 1600, competition: { type: 'App\\Models\\League\\Group' } })
  expect(booked.players).toHaveLength(2)
})

test.describe('in another time zone', () => {
  // Changes the time zone of the browser only. dayAhead runs in the test process and keeps the
  // zone of the machine.
  test.use({ timezoneId: 'Pacific/Auckland' })

  test('a member books a court in the local time of the club', async ({ page }) => {
    await signIn(page, 'member@example.com')
    const dialog = await openCourt(page, 'Teren 1')
    await slotOf(page, '14:00').click()
    await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
    await dialog.getByRole('button', { name: 'Andrej Drvodelić' }).click()
    await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
    await expect(dialog).toBeHidden()
    // The slot is read at 1400. Had the page converted the hour from its own time zone, the
    // booking would be stored at another time and this slot would still have the id 0.
    expect((await (await bookingApi(page, 'member@example.com')).slot(1, dayAhead(2), 1400)).id).not.toBe(0)
    await page.goto('/player/6/reservation')
    await expect(page.getByText('14:00 — 15:00').first()).toBeVisible()
  })
})
