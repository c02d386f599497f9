/*
 * Checks how bookings are listed, changed and cancelled, by a member and by an administrator. The
 * member's tests on the reservation page first call deleteBookingsBetween, which thins out the
 * bookings through the API so that the second card is one that can still be cancelled. That has to
 * happen before the page loads its list. Other tests cut off or lose requests to see what the page
 * shows when saving fails, or compare totals before and after a deletion.
 */
import type { Locator, Page } from '@playwright/test'
import { apiClient, expect, loseResponse, signIn, test } from './app'

interface Booking {
  id: number
  from: string
  players: object[]
}

/**
 * In milliseconds, the unit of Date.parse and Date.now, so 48 * hour is 172,800,000.
 */
const hour = 3_600_000
/**
 * The name must match in full, so "Da" doesn't also find "Dalje" or "Dodaj suigrača". More than
 * one match makes the click fail.
 */
const press = (scope: Page | Locator, name: string) => scope.getByRole('button', { name, exact: true }).click()
/**
 * The Croatian format gives two digits for the hour. One leading zero is cut to match the cards:
 * 09:00 becomes 9:00, and 10:00 stays.
 */
const timeOf = ({ from }: Booking) => new Date(from).toLocaleTimeString('hr', { hour: '2-digit', minute: '2-digit' }).replace(/^0/, '')

/**
 * Deletes the member's bookings between the next one and the first without a partner that starts in more than 48 hours.
 * Returns these two.
 */
async function deleteBookingsBetween(page: Page) {
  const request = await apiClient(page)
  // The Swedish format is year-month-day, as the filter expects, and uses the local date instead
  // of the UTC one.
  const today = new Date().toLocaleDateString('sv')
  const bookings: Booking[] = (await request('GET', `reservation?filter[player]=6&filter[from]=${today}`)).data
  // Relies on the bookings coming in order of their start. One that matches has to exist after the
  // first booking, as the index marks the end of the range deleted next.
  const laterIndex = bookings.findIndex(({ from, players }) => players.length === 1 && Date.parse(from) > Date.now() + 48 * hour)
  // Leaves out both ends: with laterIndex 4, the bookings at 1, 2 and 3 are deleted, and those at
  // 0 and 4 are returned.
  await request('POST', 'reservation/deleteMany', { reservations: bookings.slice(1, laterIndex) })
  return [bookings[0]!, bookings[laterIndex]!] as const
}

test('a member sees their next bookings, adds a partner and cancels in time', async ({ page }) => {
  const [next, later] = await deleteBookingsBetween(page)
  await signIn(page, 'member@example.com')
  await page.goto('/reservation')
  const cards = page.getByRole('article')
  await expect(cards).toHaveCount(3)
  await expect(cards.nth(0)).toContainText(timeOf(next))
  await expect(cards.nth(0)).toContainText('Nije moguće otkazati rezervaciju')
  // The next booking is too close to be cancelled, so the card explains this in place of the
  // button.
  await expect(cards.nth(0).getByRole('button', { name: 'Otkaži rezervaciju' })).toBeHidden()

  const card = cards.nth(1)
  await expect(card).toContainText(timeOf(later))
  await press(card, 'Dodaj suigrača')
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: 'Borna Tkalčec' }).click()
  // The same locator serves the confirmation dialog later, so the partner dialog has to be gone
  // first.
  await expect(dialog).toBeHidden()
  await expect(card).toContainText('Borna Tkalčec')

  await press(card, 'Otkaži rezervaciju')
  await press(dialog, 'Da')
  await expect(page.getByText('Uspješno ste otkazali rezervaciju')).toBeVisible()
  await expect(cards.filter({ hasText: 'Borna Tkalčec' })).toHaveCount(0)
})

test('a member cancels a booking, loses the connection, and sees the confirmation on the page opened since', async ({ page }) => {
  await deleteBookingsBetween(page)
  await signIn(page, 'member@example.com')
  await page.goto('/reservation')
  // Opens the club page and comes back while the connection still works; the same link is followed
  // again after the response is lost.
  await page.getByRole('link', { name: 'TK Jelenovac' }).click()
  await page.getByRole('heading', { name: 'TK Jelenovac' }).waitFor()
  await page.goBack()
  // Has to be in place before the cancellation is confirmed. The pattern ends with the id, so
  // requests for the list, which carry a query, don't match.
  const reconnect = await loseResponse(page, /\/v2\/reservation\/\d+$/)
  await press(page.getByRole('article').nth(1), 'Otkaži rezervaciju')
  await press(page.getByRole('dialog'), 'Da')
  await expect(page.getByText('Nije stigao odgovor.')).toBeVisible()
  await page.getByRole('link', { name: 'TK Jelenovac' }).click()
  await expect(page).toHaveURL(/\/$/)
  // The connection returns only after the member has left the bookings, so the confirmation has to
  // show up on another page.
  await reconnect()
  await expect(page.getByText('Uspješno ste otkazali rezervaciju')).toBeVisible()
})

test('a member removes a partner on the start page; the partner stays when saving fails', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  // Matches collapsed rows only. Once the first row is opened it drops out, and first() would then
  // mean the next one.
  const rows = page.getByRole('button', { expanded: false }).filter({ hasText: 'Teren' })
  await expect(rows).toHaveCount(3)
  await rows.first().click()
  const partner = page.getByRole('button', { name: 'Ukloni: Hrvoje Aichinger' })

  // Makes the save fail before it reaches the back end. It is lifted below with the same pattern,
  // and the same click then succeeds.
  await page.route('**/v2/reservation/*', route => route.abort())
  await partner.click()
  await expect(page.getByText('Došlo je do greške. Pokušajte ponovno.')).toBeVisible()
  await expect(partner).toBeVisible()

  await page.unroute('**/v2/reservation/*')
  await partner.click()
  await expect(page.getByRole('button', { name: 'Dodaj suigrača' })).toBeVisible()
  await expect(partner).toBeHidden()
})

test('an administrator cancels several bookings of one court, not those that the filter hides', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/player/6/reservation')
  const rows = page.getByRole('checkbox')
  await expect(page.getByText('Total bookings: 25')).toBeVisible()
  await press(page, 'Mark all')
  await press(page, 'Show all')
  const dialog = page.getByRole('dialog')
  await press(dialog, 'Teren 1')
  // Waits until the filter has taken effect. The next line then waits for a second row, because
  // count() reads at once and could otherwise return too few.
  await expect(page.locator('label', { hasText: /Teren [^1]/ })).toHaveCount(0)
  await expect(rows.nth(1)).toBeVisible()
  const count = await rows.count()

  // A colleague records a payment while the page is open.
  const colleague = await apiClient(page)
  const { data } = await colleague('GET', `reservation?filter[player]=6&filter[court]=1&filter[from]=${new Date().toISOString().slice(0, 10)}`)
  await colleague('POST', `reservation/${data.at(-1).id}/payment`, { player: { id: 6 }, cash: true, for_all: false })
  // All 25 bookings were marked before the filter was set, yet the button must count only those
  // still shown.
  await page.getByRole('button', { name: `Delete (${count})` }).click()
  // The payment was recorded after the list had loaded, so the dialog can show it only from newer
  // data.
  await expect(dialog).toContainText('Paid: ')
  await press(dialog, 'Yes')
  await expect(page.getByText('You have successfully deleted your reservations')).toBeVisible()
  await expect(page.getByText('No bookings')).toBeVisible()
  await press(page, 'Teren 1')
  await press(dialog, 'All courts')
  // With 9 bookings on the court, the button would read Delete (9) and 16 would remain once the
  // filter is lifted.
  await expect(page.getByText(`Total bookings: ${25 - count}`)).toBeVisible()
})

test('a member cannot cancel several bookings when it is too late for one of them', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/6/reservation')
  await press(page, 'Označi sve')
  await page.getByRole('button', { name: /Obriši/ }).click()
  await press(page.getByRole('dialog'), 'Da')
  await expect(page.getByText('Otkazati se može najkasnije 24 h prije početka.')).toBeVisible()
  // The total is unchanged: one booking that is too late holds back the whole selection, including
  // those that could be cancelled alone.
  await expect(page.getByText('Ukupno rezervacija: 25')).toBeVisible()
})
