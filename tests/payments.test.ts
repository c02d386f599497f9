/*
 * Covers paying for bookings: by cashiers at the desk, by members from their balance and by card.
 * Most tests open the day of a court, find a booking by the name of a player and follow its
 * button, which changes from charging to paid and back after a reversal. Amounts are read from the
 * page or the API and compared with each other where they depend on the price list. Requests are
 * recorded, held, aborted or answered where the number of payments or their timing matters.
 */
import type { Page } from '@playwright/test'
import { apiClient, expect, holdRequests, loseResponse, openAs, signIn, test, waitForAnimations } from './app'

/**
 * Builds the address of a court on a day relative to today; a negative number lies in the past.
 * setDate carries over into the neighbouring month, so one day before the 1st is the last day of
 * the previous month. The Swedish locale gives year-month-day in local time.
 */
const courtDay = (court: number, daysAhead: number) => {
  const day = new Date()
  day.setDate(day.getDate() + daysAhead)
  return `/courts/${court}/${day.toLocaleDateString('sv')}`
}
/**
 * Finds the boxes that mention the player. Someone with several bookings on the page needs a
 * further filter, such as the hour, before anything can be clicked.
 */
const booking = (page: Page, player: string) => page.locator('.slot-box', { hasText: player })
/**
 * The exact name keeps “Naplati” from also matching the main button, whose name continues with an
 * amount.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Clicks the main button, which shows the amount. */
const charge = (page: Page) => page.getByRole('button', { name: /^Naplati\s\d+,\d\d\s€$/ }).click()

test('a cashier charges one player, then the other, and reverses a payment', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -1))
  // Both locators are evaluated at each use, so they still work after the pane has been closed and
  // opened again.
  const [jelena, luka] = ['Jelena Valentić', 'Luka Žagar'].map(name => page.locator('.line', { hasText: name }))
  const slot = booking(page, 'Luka Žagar')
  // Exists while something is unpaid. Once everything is paid the button is called “Plaćeno”, so
  // the visibility of this one also shows the state of the booking.
  const opener = slot.getByRole('button', { name: 'Naplati' })

  await opener.click()
  await expect(page.getByRole('heading', { name: 'Naplata termina' })).toBeVisible()
  // Without a selected player the button has no amount, so charge() would not find it here.
  await press(page, 'Naplati')
  await expect(page.getByText('Odaberite barem jednog platitelja')).toBeVisible()
  await jelena!.getByRole('button', { name: 'Odaberi' }).click()
  await page.getByLabel('Broj fiskalnog računa').fill('7-1-1')
  await charge(page)

  await opener.click()
  await expect(page.getByRole('heading', { name: 'Djelomično plaćeno' })).toBeVisible()
  // The receipt number belonged to the first payment and must not be saved with the second one
  // too.
  await expect(page.getByLabel('Broj fiskalnog računa')).toHaveValue('')
  // The last unpaid player is selected already.
  await press(page, 'Akontacija')
  await charge(page)

  await slot.getByRole('button', { name: 'Plaćeno' }).click()
  await expect(page.getByRole('heading', { name: 'Plaćeno!' })).toBeVisible()
  // No way of paying was chosen for Jelena, so cash is the default.
  await expect(jelena!).toContainText(/Gotovina: \d+,\d\d\s€.*Broj fiskalnog računa: 7-1-1/)
  await expect(luka!).toContainText('Akontacijski:')
  // After a refund the booking is unpaid again, although it has a receipt.
  await press(page, 'Broj fiskalnog računa')
  await page.getByRole('dialog').getByLabel('Broj fiskalnog računa').fill('9-1-1')
  await press(page, 'Spremi')
  await expect(page.getByRole('button', { name: 'Broj fiskalnog računa: 9-1-1' })).toBeVisible()
  await luka!.getByRole('button', { name: 'Storniraj' }).click()
  await expect(opener).toBeVisible()
})

test('a cashier splits a bill, sees which player’s payment failed, and charges only that player again', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -1))
  const slot = booking(page, 'Luka Žagar')
  await slot.getByRole('button', { name: 'Naplati' }).click()
  await press(page, 'Razdijeli račun')
  await page.getByLabel('Napomena').fill('Liga')

  // Records who is charged, in order, including attempts that are aborted below.
  const sent: string[] = []
  page.on('request', request => {
    if (request.method() === 'POST' && request.url().endsWith('/payment')) sent.push(request.postDataJSON().player.display_name)
  })
  // Fails the payment of player 32 alone. The comma after the number keeps 320 from matching, and
  // the check relies on id being the first property of the player.
  await page.route('**/payment', route => (route.request().postData()!.includes('"player":{"id":32,') ? route.abort() : route.continue()))
  await charge(page)
  await expect(page.getByRole('alert').filter({ hasText: 'Nije plaćeno' })).toHaveText('Nije plaćeno: Luka Žagar')
  // A failed payment must not cost the cashier what they have typed.
  await expect(page.getByLabel('Napomena')).toHaveValue('Liga')
  await page.unroute('**/payment')
  await charge(page)
  await expect(slot.getByRole('button', { name: 'Plaćeno' })).toBeVisible()
  // Jelena appears once although the button was pressed twice, so the second attempt leaves out
  // whoever has already paid.
  expect(sent).toEqual(['Jelena Valentić', 'Luka Žagar', 'Luka Žagar'])
})

test('a member pays their share of one booking and all of another, whose response is lost, and sees the right balance', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const dialog = page.getByRole('dialog')
  // Opens the menu, reads the amount and closes it again, because the open menu is a dialog too
  // and would confuse the locators that follow. “45,00 €” becomes “45.00 €”, of which parseFloat
  // reads 45.
  const balance = async () => {
    await page.getByRole('button', { name: /Marko.*Obavijesti/ }).click()
    const shown = await dialog.locator('.balance strong').innerText()
    await page.keyboard.press('Escape')
    await expect(dialog).toBeHidden()
    return parseFloat(shown.replace(',', '.'))
  }
  const price = async () => parseFloat((await dialog.locator('.price').innerText()).replace(',', '.'))

  await page.goto(courtDay(1, 1))
  await booking(page, 'Dražen Turković').getByRole('button', { name: 'Plati' }).click()
  await expect(dialog.getByText('45,00 €')).toBeVisible()
  // Has to be read now, since the price disappears together with the dialog.
  const share = await price()
  await dialog.getByRole('button', { name: /^Plati\s\d/ }).click()
  await expect(dialog).toBeHidden()
  // The balance may be refreshed a little after the dialog closes, so the menu is opened again
  // until the amount fits.
  await expect.poll(balance).toBe(45 - share)

  await page.goto(courtDay(2, 1))
  const slot = booking(page, 'Vedran Bertolini')
  await slot.getByRole('button', { name: 'Plati' }).click()
  const half = await price()
  await press(page, 'Plati sve')
  const whole = await price()
  // Two players share this booking, so paying for all costs exactly twice the share.
  expect(whole).toBe(2 * half)
  const reconnect = await loseResponse(page, '**/payment')
  await dialog.getByRole('button', { name: /^Plati\s\d/ }).click()
  await expect(page.getByText('Nije stigao odgovor. Provjeravamo je li spremljeno.')).toBeVisible()
  await reconnect()
  await expect(dialog).toBeHidden()
  await expect(slot.getByRole('button', { name: 'Plati' })).toBeHidden()
  // Starting from 45, the share and the whole price are each deducted once. Had the page repeated
  // the payment after the lost response, the whole price would be missing twice.
  await expect.poll(balance).toBe(45 - share - whole)
})

test('a member closes the dialog before the payment has succeeded, and the booking still becomes paid', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto(courtDay(1, 1))
  const pay = booking(page, 'Dražen Turković').getByRole('button', { name: 'Plati' })
  await pay.click()
  await press(page, 'Plati sve')
  const release = await holdRequests(page, '**/payment')
  await page.getByRole('dialog').getByRole('button', { name: /^Plati\s\d/ }).click()
  // Closes the dialog but doesn't withdraw the payment, which is still held and goes on after the
  // release.
  await page.getByRole('dialog').getByRole('button', { name: 'Otkaži' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  release()
  await expect(page.getByText('Uspješno ste izvršili plaćanja')).toBeVisible()
  await expect(pay).toBeHidden()
})

test('a card payment opens the bank’s page without a warning of the browser', async ({ page }) => {
  // A minimal payment form that reports itself ready at once, so that the page lets the user pay.
  // It is written as text because it becomes part of a script that runs in the browser.
  const form = '{ on: (event, call) => event === "ready" && call(), mount() {}, destroy() {} }'
  // Confirming leaves for another page and returns a promise that never settles, since the old
  // page is gone before there could be an answer.
  const stripe = `{
    _registerWrapper() {},
    elements: () => ({ create: () => (${form}), getElement: () => null }),
    confirmPayment: () => { location.assign('/info'); return new Promise(() => {}) },
  }`
  await page.route('https://js.stripe.com/**', route => route.fulfill({ contentType: 'text/javascript', body: `window.Stripe = () => (${stripe})` }))
  const warnings: string[] = []
  // A warning about leaving the page would arrive here. Accepting it lets the navigation continue,
  // so the test fails at the comparison below and names the kind of dialog instead of hanging.
  page.on('dialog', dialog => {
    warnings.push(dialog.type())
    dialog.accept()
  })
  await signIn(page, 'operator@example.com')
  await page.goto(courtDay(1, -1))
  await booking(page, 'Luka Žagar').getByRole('button', { name: 'Naplati' }).click()
  await press(page, 'Kartica')
  await press(page, 'Plati')
  await expect(page).toHaveURL('/info')
  expect(warnings).toEqual([])
})

test('a cashier deletes the receipt of a booking, which is then unpaid again', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto('/courts')
  await page.getByRole('link', { name: 'Teren 4' }).click()
  const slot = booking(page, 'Ines Habulin')
  await slot.getByRole('button', { name: 'Plaćeno' }).click()
  await page.getByRole('button', { name: 'Broj fiskalnog računa: 1043-1-1' }).click()
  await press(page, 'Obriši uplatu')
  await expect(page.getByRole('heading', { name: 'Naplata termina' })).toBeVisible()
  // The open pane has its own entry in the history, so going back returns to the day of the court.
  await page.goBack()
  await expect(slot.getByRole('button', { name: 'Naplati' })).toBeVisible()
})

test('a cashier blocks a player who did not pay, with a message, and unblocks them', async ({ page, browser, baseURL }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -3))
  await booking(page, 'Marko Lisičar').getByRole('button', { name: 'Blokiraj' }).click()
  const marko = page.locator('.line', { hasText: 'Marko Lisičar' })
  await marko.getByRole('button', { name: 'Odaberi' }).click()
  // Fills in the prepared message, whose court and price the member is later expected to read.
  await press(page, 'Umetni gotov tekst')
  await press(page, 'Blokiraj')
  await expect(marko.getByText('Korisnik je blokiran')).toBeVisible()

  const member = await openAs(browser, baseURL, 'member@example.com', '/')
  // Whole amounts may be shown without decimals, so 30 € and 7,50 € both match.
  await expect(member.getByText(/^Zbog neplaćanja rezervacije — Teren 1, .* ukupne cijene \d+(,\d\d)? €, blokirane su/)).toBeVisible()

  await marko.getByRole('button', { name: 'Odblokiraj' }).click()
  await expect(marko.getByRole('button', { name: 'Odaberi' })).toBeVisible()
  // The member's page was loaded while they were blocked, so it is loaded again before booking is
  // offered.
  await member.reload()
  await expect(member.getByRole('link', { name: 'Rezervacija terena' }).last()).toBeVisible()
  await member.close()
})

test('a cashier sees the new amount of a booking that has changed, before charging it', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -1))
  const slot = booking(page, 'Luka Žagar')
  // Acts behind the back of the open page, as a second cashier would.
  const colleague = await apiClient(page)
  const { id, players, prices } = await colleague('GET', `reservation/${await slot.getAttribute('data-booking')}`)
  await slot.getByRole('button', { name: 'Naplati' }).click()
  await press(page, 'Razdijeli račun')
  const whole = page.locator('.total')
  // The prices are added up, so 10 and 10 must be shown as “20,”. The comma ends the number and
  // keeps 200 from matching.
  await expect(whole).toHaveText(new RegExp(`^${prices[0] + prices[1]},`))

  // Pays one share after the pane has loaded the booking, which makes the amount on the screen
  // outdated.
  await colleague('POST', `reservation/${id}/payment`, { player: { id: players[0].players[0].id }, cash: true, for_all: false, note: '' })
  const sent: string[] = []
  page.on('request', request => request.method() === 'POST' && request.url().endsWith('/payment') && sent.push(request.url()))
  await charge(page)
  await expect(page.getByText('Rezervacija se u međuvremenu promijenila')).toBeVisible()
  await expect(whole).toHaveText(new RegExp(`^${prices[1]},`))
  // The first press must find out about the change before it sends any payment, so the cashier can
  // agree to the new amount.
  expect(sent).toHaveLength(0)
  await charge(page)
  await expect(slot.getByRole('button', { name: 'Plaćeno' })).toBeVisible()
  // One share is left, hence one request.
  expect(sent).toHaveLength(1)
})

test('a cashier reverses the payment of a player who has left the booking', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -1))
  const slot = booking(page, 'Luka Žagar')
  // A payment by user 40, who is not among the players, so the pane can't attach it to any of
  // them.
  const stray = { id: 900, user_id: 40, amount: 7.5, receiver_id: 4, data: { cash: true, note: '', payment_fiskal: null } }
  let reversed = false
  // Takes the real booking from the server and replaces nothing but its payments. The flag is read
  // for each request, so the list is empty as soon as the reversal has been made.
  await page.route(/\/v2\/reservation\/\d+\?/, async route => {
    const response = await route.fetch()
    await route.fulfill({ json: { ...await response.json(), payments: reversed ? [] : [stray] } })
  })
  await page.route('**/payment/900', route => {
    // Set before the response is sent, because the page may load the booking again right after it.
    reversed = true
    return route.fulfill({ status: 204 })
  })
  await slot.getByRole('button', { name: 'Naplati' }).click()
  await expect(page.getByRole('heading', { name: 'Djelomično plaćeno' })).toBeVisible()
  // The amount 7.5 is shown as “7,50 €”, which identifies the line without a player's name.
  const payment = page.locator('.line', { hasText: 'Gotovina: 7,50 €' })
  await payment.getByRole('button', { name: 'Storniraj' }).click()
  await expect(page.getByText('Uspješno ste stornirali uplatu')).toBeVisible()
  expect(reversed).toBe(true)
})

test('a substitute in a doubles match pays the same as the other players', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  const date = courtDay(1, 5).split('/').at(-1)
  // In a doubles booking the ids stand for pairs, so two of them bring four players.
  await (await apiClient(page))('POST', 'reservation', {
    date, times: [{ time: 1200 }], players: [{ id: 100001 }, { id: 100006 }], type: 'doubles', court_id: 1, repeat: 0, name: '',
  })
  await page.goto('/courts')
  await page.getByRole('button', { name: 'Prikaži detaljno' }).click()
  // The page opens on today, and five steps reach the day of the booking.
  for (let i = 0; i < 5; i++) await press(page, 'Sljedeći dan')
  const slot = booking(page, 'Marko Lisičar').filter({ hasText: '12:00' })
  await press(page, 'Ukloni Marko Lisičar')
  await expect(slot).toHaveCount(0)
  // The box can no longer be found by Marko's name once he is removed. It is recognised by its
  // hour and by having at least three list items.
  const rest = page.locator('.slot-box').filter({ has: page.locator('li:nth-child(3)') }).filter({ hasText: '12:00' })
  await rest.getByRole('button', { name: 'Dodaj igrača' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Andrej Nemčić' }).click()
  await booking(page, 'Andrej Nemčić').filter({ hasText: '12:00' }).getByRole('button', { name: 'Naplati' }).click()
  await press(page, 'Razdijeli račun')
  const parts = page.locator('.part strong')
  await expect(parts).toHaveCount(4)
  // A set drops equal texts, so a size of 1 means that all four parts are the same.
  expect(new Set(await parts.allInnerTexts()).size).toBe(1)
})

test('a member cannot pay for another club’s court from the wallet of this club', async ({ page }) => {
  await signIn(page, 'member@example.com')
  const address = courtDay(10, 4)
  // The date is cut from the address, so that the booking and the opened page can't differ. Player
  // 6 is the member, who is signed in on the page as well.
  await (await apiClient(page, 'member@example.com'))('POST', 'reservation', { date: address.split('/').at(-1), times: [{ time: 1200 }], players: [{ id: 6 }], court_id: 10 })
  await page.goto(address)
  await booking(page, 'Marko Lisičar').getByRole('button', { name: 'Plati' }).click()
  await expect(page.getByRole('dialog')).toContainText('Nemate otvoren akontacijski račun')
})

test('a cashier cannot block a player who has paid', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -3))
  const slot = booking(page, 'Marko Lisičar')
  const blocking = slot.getByRole('button', { name: 'Blokiraj' })
  await slot.getByRole('button', { name: 'Naplati' }).click()
  const players = page.locator('.line')
  await players.first().getByRole('button', { name: 'Odaberi' }).click()
  await charge(page)
  await blocking.click()
  await expect(players.first()).toContainText('Plaćeno')
  // One line fewer than there are players offers the choice, because the one who has paid can't be
  // selected.
  await expect(players.getByRole('button', { name: 'Odaberi' })).toHaveCount(await players.count() - 1)
})

test('a cashier reloads the page when the payment pane fails to load, and can then open it', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -1))
  const opener = booking(page, 'Luka Žagar').getByRole('button', { name: 'Naplati' })
  await expect(opener).toBeVisible()
  // Blocks the code of the pane, which is fetched when it is first opened. The day itself is
  // already loaded and must stay usable.
  await page.route('**/*CourtPaymentTerm*', route => route.abort())
  await opener.click()
  // A new release may have removed the file, so the page must be reloaded.
  const reload = page.getByRole('button', { name: 'Dodirnite ovdje za ponovno učitavanje stranice' })
  await expect(reload).toBeVisible()
  await expect(opener).toBeVisible()
  await page.unroute('**/*CourtPaymentTerm*')
  // The wait begins before the click, otherwise a quick reload could be over before anyone
  // listens.
  const reloaded = page.waitForEvent('load')
  await reload.click()
  await reloaded
  await opener.click()
  await expect(page.getByRole('heading', { name: 'Naplata termina' })).toBeVisible()
})

test('a double tap closes the pane without tapping the booking below it', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, -1))
  const slot = booking(page, 'Luka Žagar')
  await slot.getByRole('button', { name: 'Naplati' }).click()
  // The position is remembered as coordinates, because the second tap has to land on the same spot
  // after the button has gone.
  const close = (await page.getByRole('button', { name: 'Otkaži' }).boundingBox())!
  const [x, y] = [close.x + close.width / 2, close.y + close.height / 2]
  await page.evaluate(() => {
    // Notes on the body, in order, whether a click landed in the pane or on the day behind it.
    document.body.dataset.taps = ''
    document.addEventListener('click', ({ target }) => {
      document.body.dataset.taps += (target as Element).closest('.pane') ? 'pane ' : 'day '
      // Simulates a slow phone, which handles the second tap late.
      const until = performance.now() + 600
      while (performance.now() < until);
    })
  })
  const taps = () => page.evaluate(() => document.body.dataset.taps)
  await waitForAnimations(page)
  await page.mouse.dblclick(x, y)
  await expect(slot).toBeVisible()
  // The second tap came at the same spot but must not be recorded, neither for the pane nor for
  // the day.
  expect(await taps()).toBe('pane ')
  await waitForAnimations(page)
  // Later taps have to work again, so ignoring the second one must not last.
  await page.mouse.click(5, y)
  expect(await taps()).toBe('pane day ')
})

test('a cashier removes a player, and keeps another who has just been added', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto(courtDay(1, 1))
  const slot = booking(page, 'Dražen Turković')
  const people = slot.locator('.slot-person strong')
  await expect(people).toHaveCount(2)
  const colleague = await apiClient(page)
  const { id, players } = await colleague('GET', `reservation/${await slot.getAttribute('data-booking')}`)
  // Sends the existing players along with the new one, since the request carries the complete
  // list. The open page still shows two people at this point.
  const stored = await colleague('PUT', `reservation/${id}`, { players: [...players, { id: 40 }] })
  await slot.getByRole('button', { name: 'Ukloni Dražen Turković' }).click()
  await expect(page.getByText('Uspješno ste uklonili igrača')).toBeVisible()
  // Expects the player who was there from the start and the one the colleague added, in this
  // order. Saving the outdated list of the page would lose the latter.
  const remaining = [players.find(({ display_name }: { display_name: string }) => !display_name.startsWith('Dražen')), stored.players.at(-1)]
  // Uses the number of the booking, because slot looks for Dražen and finds nothing after his
  // removal.
  await expect(page.locator(`[data-booking="${id}"] .slot-person strong`)).toHaveText(remaining.map(({ display_name }) => display_name))
})
