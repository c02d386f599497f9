import type { Page } from '@playwright/test'
import { apiClient, expect, openAs, signIn, test } from './app'

const day = (ahead: number) => new Date(Date.now() + ahead * 86_400_000).toLocaleDateString('en-CA')
const shown = (ahead: number) => day(ahead).replace(/\d+-(\d+)-(\d+)/, '$2.$1.')

const next = (page: Page) => page.getByRole('button', { name: 'Sljedeći dan' })
const back = (page: Page) => page.getByRole('button', { name: 'Prethodni dan' })
const heading = (page: Page) => page.getByRole('heading', { level: 1 })
const court = (page: Page, name: string) => page.getByRole('listitem').filter({ has: page.getByRole('heading', { name, exact: true }) })

/** A booking that somebody else makes meanwhile. */
const bookElsewhere = async (page: Page, date: string, time: number) =>
  (await apiClient(page))('POST', 'reservation', { date, times: [{ time }], players: [{ id: 30 }], type: 'in_behalf', court_id: 4, repeat: 0, name: '' })

test('a member steps through the days that his membership allows, and is told where they end', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  await expect(heading(page)).toContainText(shown(0))
  await back(page).click()
  await expect(heading(page)).toContainText(shown(0))
  for (let i = 0; i < 7; i++) await next(page).click()
  await expect(heading(page)).toContainText(shown(7))
  await expect(page.getByText('7 dana unaprijed')).toHaveCount(0)
  await next(page).click()
  await expect(page.getByText('Vaše članstvo „Godišnja” omogućuje rezervaciju 7 dana unaprijed')).toBeVisible()

  // Back from a court's own page, the grid shows the day on which that was opened.
  await page.getByRole('link', { name: 'Teren 1' }).click()
  await expect(page.getByRole('heading', { name: 'Raspored' })).toBeVisible()
  await back(page).click()
  await page.getByRole('link', { name: 'Tereni' }).click()
  await expect(heading(page)).toContainText(shown(8))
})

test('staff go back; others’ bookings appear by themselves; a day that fails shows no slots', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto('/courts')
  await expect(page.getByRole('button', { name: 'Prekid igre' })).toBeVisible()
  await back(page).click()
  await expect(heading(page)).toContainText(shown(-1))
  await next(page).click()
  for (let i = 0; i < 5; i++) await next(page).click()
  await expect(heading(page)).toContainText(shown(5))

  const strip = court(page, 'Teren 4')
  await expect(page.locator('.court-cards')).toHaveAttribute('aria-busy', 'false')
  const booked = await strip.getByText('Rezervirano').count()
  await bookElsewhere(page, day(5), 1200)
  await expect(strip.getByText('Rezervirano')).toHaveCount(booked + 1)

  await page.route('**/v2/court?**', route => route.abort())
  await next(page).click()
  const failed = page.getByRole('alert')
  await expect(failed).toBeVisible()
  await expect(strip).toHaveCount(0)
  await page.unroute('**/v2/court?**')
  await failed.getByRole('button').click()
  await expect(strip).toBeVisible()
  await expect(failed).toHaveCount(0)
})

test('a player who booked alone adds a partner, and cancels after a question', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  for (let i = 0; i < 3; i++) await next(page).click()
  await page.getByRole('button', { name: 'Prikaži detaljno' }).click()
  const own = page.getByRole('listitem').filter({ has: page.getByRole('button', { name: 'Otkaži' }) })
  const place = await page.locator('.court-column', { has: own }).evaluate(column => [...column.parentElement!.children].indexOf(column))
  await page.locator('.court-names a').nth(place).click()
  await expect(page.getByRole('heading', { name: 'Raspored' })).toBeVisible()

  await own.getByRole('button', { name: 'Dodaj igrača' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Andrej Nemčić' }).click()
  await expect(page.getByText('Uspješno ste rezervirali teren')).toBeVisible()
  await expect(own.locator('.slot-person')).toHaveText(['Marko Lisičar', 'Andrej Nemčić'])

  await own.getByRole('button', { name: 'Otkaži' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ne' }).click()
  await own.getByRole('button', { name: 'Otkaži' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Da' }).click()
  await expect(page.getByText('Uspješno ste otkazali rezervaciju')).toBeVisible()
  await expect(own).toHaveCount(0)
})

test('stopped play reaches a member who was here a while ago', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  await expect(next(page)).toBeVisible()
  const desk = await openAs(browser, baseURL, 'cashier@example.com', '/courts')
  await desk.getByRole('button', { name: 'Prekid igre' }).click()
  await desk.getByRole('dialog').getByRole('button', { name: 'Pošalji' }).click()
  await expect(desk.getByText('Igra prekinuta')).toBeVisible()
  await page.evaluate(() => {
    const text = JSON.stringify({ ...localStorage })
    const aged = JSON.parse(text.replace(/(last_update\\":)(\d+)/g, (_, name, time) => `${name}${Number(time) - 600_000}`))
    for (const [key, value] of Object.entries(aged)) localStorage.setItem(key, value as string)
  })
  await page.reload()
  await expect(page.getByText('Igra prekinuta')).toBeVisible()
})

test('staff stop play for rain and resume it', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto('/courts')
  await page.getByRole('button', { name: 'Prekid igre' }).click()
  const dialog = page.getByRole('dialog')
  await page.route('**/v2/club/1', route => route.abort())
  await dialog.getByRole('button', { name: 'Pošalji' }).click()
  await expect(page.getByText('Došlo je do greške. Pokušajte ponovno.')).toBeVisible()
  await page.unroute('**/v2/club/1')
  await dialog.getByRole('button', { name: 'Pošalji' }).click()
  await expect(dialog).toHaveCount(0)
  await expect(page.getByText('Igra prekinuta')).toBeVisible()
  await page.getByRole('button', { name: 'Nastavak igre' }).click()
  await expect(dialog.getByRole('textbox')).toHaveValue(/Vremenske prilike/)
  await dialog.getByRole('button', { name: 'Pošalji' }).click()
  await expect(page.getByRole('button', { name: 'Prekid igre' })).toBeVisible()
})

test.describe('at the desk', () => {
  test.use({ viewport: { width: 1280, height: 900 }, isMobile: false, hasTouch: false })

  test('all courts share their rows; a booking is as high as it lasts, and opens to what can be done with it', async ({ page }) => {
    await signIn(page, 'cashier@example.com')
    await page.goto('/courts')
    for (let i = 0; i < 5; i++) await next(page).click()
    await bookElsewhere(page, day(5), 1200)
    await page.getByRole('button', { name: 'Prikaži detaljno' }).click()

    const names = page.locator('.court-names a')
    await expect(names.filter({ hasText: 'Teren 4' })).toBeVisible()
    const column = (name: string) => names.allInnerTexts().then(all => page.locator('.court-days > .times').nth(all.indexOf(name)))
    const [first, fourth] = [await column('Teren 1'), await column('Teren 4')]
    const booking = fourth.getByRole('listitem').filter({ hasText: /12:00 – 13:00/ })
    await expect(booking).toBeVisible()
    const box = (await booking.boundingBox())!
    const noon = (await first.locator('[data-time="1200"]').boundingBox())!
    expect(Math.abs(box.y - noon.y)).toBeLessThan(1)
    // Twelve hours and more on one screen.
    expect(box.height).toBeLessThan(60)

    await booking.getByRole('button').first().click()
    const opened = page.getByRole('dialog', { name: 'Rezervacija' })
    await expect(opened).toContainText('12:00')
    await page.keyboard.press('Escape')
    await expect(opened).toBeHidden()
    await booking.getByRole('button').first().click()
    await opened.getByRole('button', { name: 'Otkaži' }).click()
    await expect(opened).toBeHidden()
    await page.getByRole('dialog').getByRole('button', { name: 'Da' }).click()
    await expect(booking).toHaveCount(0)

    // Wherever one scrolls, the names stand above and the hours beside.
    await page.mouse.wheel(0, 600)
    await expect(names.first()).toBeInViewport()
    await fourth.locator('[data-time="1800"] button').click()
    await expect(page.getByRole('dialog').getByRole('button', { name: /^18:00 - / })).toBeInViewport()
  })
})

test('who comes back to the grid finds the day that he left', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/courts')
  for (let i = 0; i < 3; i++) await next(page).click()
  await page.getByRole('link', { name: 'Predloži termine igraču' }).click()
  await expect(page).toHaveURL(/terms/)
  await page.goBack()
  await expect(heading(page)).toContainText(shown(3))
})
