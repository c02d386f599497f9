/*
 * Runs three journeys through the portal: booking a free court, applying to a club, and signing in
 * halfway through a search. The first two start in openPortal, which signs in and then carries the
 * session over to the portal's host. The third goes there without a session and signs in through
 * the page's own form. The journeys end with checks of what the page shows, and the membership one
 * also reads the body of the request.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './app'

test.use({ geolocation: { latitude: 46.3, longitude: 16.3 }, permissions: ['geolocation'] })

/** Opens a page of the portal, which has its own host. */
async function openPortal(page: Page, baseURL: string | undefined, email: string, path: string) {
  // Only the host changes, so a base that ends in localhost:3000 gives portal.localhost:3000. A
  // missing baseURL throws here.
  const portal = baseURL!.replace('localhost', 'portal.localhost')
  await signIn(page, email)
  // Copies the cookies set by signing in to the portal's domain. This has to come after signIn,
  // when they exist, and before goto, whose first request needs them.
  await page.context().addCookies((await page.context().cookies()).map(cookie => ({ ...cookie, domain: 'portal.localhost' })))
  await page.goto(portal + path)
  return portal
}

test('a member searches for free courts and books the nearest one on the day of the search', async ({ page, baseURL }) => {
  const portal = await openPortal(page, baseURL, 'member@example.com', '/courts')
  await page.getByRole('button', { name: 'Sutra' }).click()
  await page.getByRole('button', { name: 'Početak' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '10:00' }).click()
  await page.getByRole('button', { name: 'Pretraži' }).click()
  // Steps up from the count to its parent, which also holds the hours and the day read below.
  const found = page.getByText(/^Slobodnih termina: \d+/).locator('..')
  await expect(found).toContainText('10:00 - 11:00')
  await expect(page.locator('main a').first()).toHaveText(/Varaždin/)

  // Choosing a day for the next search doesn't change the day of the shown courts.
  const day = (await found.innerText()).match(/\d\d\.\d\d\./)![0]
  // The day has to be read before this click, because the dialog is compared with it afterwards.
  await page.getByRole('button', { name: 'Danas' }).click()
  await page.getByRole('button', { name: /^Rezerviraj:/ }).first().click()
  const dialog = page.getByRole('dialog')
  await expect(dialog).toContainText(day)
  await expect(dialog).toContainText(/Varaždin/)
  await dialog.getByRole('button', { name: /^10:00 - / }).click()
  await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
  await dialog.getByRole('button', { name: 'Dalje' }).click()
  await dialog.getByRole('button', { name: 'Rezerviraj' }).click()
  await expect(page.getByText('Uspješno ste rezervirali teren')).toBeVisible()
  await expect(page).toHaveURL(`${portal}/player/6/reservation`)
})

test('a new user finds a club and applies for membership', async ({ page, baseURL }) => {
  await openPortal(page, baseURL, 'newcomer@example.com', '/clubs')
  await expect(page.locator('main a').first()).toHaveText(/Varaždin/)
  await page.getByPlaceholder('Pronađi klub...').fill('jelen')
  await page.getByRole('link', { name: 'TK Jelenovac' }).click()
  // Starts waiting before the click and is awaited later; a wait that starts after the click could
  // miss a fast request.
  const request = page.waitForRequest(/club\/member/)
  await page.getByRole('button', { name: 'Pošalji zahtjev za članstvo' }).click()
  // Extra fields are ignored, but the array must hold exactly one applicant.
  expect((await request).postDataJSON()).toMatchObject({ applicant: [{ id: 11 }], club_id: 1 })
  await expect(page.getByText('Uspješno ste zatražili članstvo u klubu')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Pošalji zahtjev za članstvo' })).toBeHidden()
})

test('a visitor signs in to book a court, and the search is restored', async ({ page, baseURL }) => {
  await page.goto(`${baseURL!.replace('localhost', 'portal.localhost')}/courts`)
  await page.getByRole('button', { name: 'Sutra' }).click()
  await page.getByRole('button', { name: 'Pretraži' }).click()
  await expect(page.getByText('Prijavite se za rezervaciju terena')).toBeVisible()
  await page.getByRole('button', { name: /^Rezerviraj:/ }).first().click()
  await page.getByPlaceholder('E-mail').fill('member@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page).toHaveURL(/courts/)
  // Tomorrow was pressed before signing in, so finding it pressed here shows that the search
  // survived.
  await expect(page.getByRole('button', { name: 'Sutra' })).toHaveAttribute('aria-pressed', 'true')
})
