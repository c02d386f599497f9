import type { Locator, Page } from '@playwright/test'
import { apiClient, expect, openAs, signIn, test } from './app'

test.use({ viewport: { width: 390, height: 844 }, locale: 'hr' })

const press = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true }).click()

/** Taps what each side has: games, or points of a tie-break. */
async function enter(dialog: Locator, ...points: number[]) {
  for (const [side, value] of points.entries()) await press(dialog.getByRole('group').nth(side), String(value))
}

async function openFriendly(page: Page) {
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  await press(page, 'Unesi rezultat')
  const dialog = page.getByRole('dialog')
  await press(dialog, 'Prijateljski meč')
  return dialog
}

test('a singles with a tie-break and a match tie-break: the opponent is asked, confirms and sees the points move', async ({ page, browser, baseURL }) => {
  const dialog = await openFriendly(page)
  await dialog.getByPlaceholder('Pronađi protivnika').fill('Habulin')
  await press(dialog, 'Ines Habulin')
  await expect(dialog.getByRole('button', { name: 'Sljedeći set' })).toBeDisabled()
  await enter(dialog, 7, 6)
  await press(dialog, 'Da')
  await enter(dialog, 7, 4)
  await press(dialog, 'Spremi')
  await press(dialog, 'Sljedeći set')
  await enter(dialog, 4, 6)
  await expect(dialog.getByRole('button', { name: 'Gotov meč' })).toBeDisabled()
  await press(dialog, 'Unesi meč tie-break')
  await enter(dialog, 10, 8)
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Zemlja')
  await expect(dialog.getByRole('article')).toContainText(/77.*4.*10.*64.*6.*8/)
  await press(dialog, 'Potvrdi')
  await press(dialog, 'PRESKOČI')
  await expect(dialog).toBeHidden()

  const opponent = await openAs(browser, baseURL, 'organiser@example.com', '/')
  const card = opponent.getByRole('article').filter({ hasText: 'Ines Habulin' }).first()
  await expect(card).toContainText('Nepotvrđeno')
  await press(card, 'Potvrdi rezultat')
  await expect(card).toContainText('Rezultat je potvrđen')
  await expect(card).toContainText(/\+\d+(,\d+)? bodova.*-\d+(,\d+)? bodova/)
  await expect(card).not.toContainText('Nepotvrđeno')
})

test('a doubles starts with the own pair; the phone’s way back leads through the steps', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await page.getByRole('link', { name: 'Pregledaj sve rezultate' }).click()
  await press(page, 'Unesi rezultat')
  const dialog = page.getByRole('dialog')
  await press(dialog, 'Prijateljski meč')
  await press(dialog, 'Unesi rezultat parova')
  await expect(dialog.getByRole('heading', { name: 'Odaberi prvi par' })).toBeVisible()
  await press(dialog, 'Subotnji par')
  // The row is gone, but not the keyboard.
  await expect(dialog.locator(':focus')).toHaveCount(1)
  await press(dialog, 'Aichinger / Bertolini')
  await press(dialog, 'Dalje')
  await enter(dialog, 6, 2)
  await press(dialog, 'Gotov meč')
  await page.goBack()
  await expect(dialog.getByRole('heading', { name: '1. set' })).toBeVisible()
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Dalje')
  await press(dialog, 'Potvrdi')
  await expect(page.getByText('Uspješno ste upisali rezultat')).toBeVisible()
  await expect(dialog).toBeHidden()
})

test('an answer that got lost makes no second result', async ({ page }) => {
  const dialog = await openFriendly(page)
  await press(dialog, 'Borna Vidmar')
  await enter(dialog, 6, 3)
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Dalje')
  let sent = 0
  await page.route('**/v2/result', async route => {
    sent++
    // The device's clock is fast, and the back end puts its own time.
    await route.fetch({ postData: JSON.stringify({ ...route.request().postDataJSON(), created_at: '2999-01-01T12:00:00.000Z' }) })
    await route.abort()
  })
  await press(dialog, 'Potvrdi')
  await expect(page.getByText('Uspješno ste upisali rezultat')).toBeVisible()
  await expect(dialog.getByRole('heading', { name: 'Profiliraj igrača' })).toBeVisible()
  expect(sent).toBe(1)
})

test('either side confirms what an administrator has entered', async ({ page }) => {
  await (await apiClient(page))('POST', 'result', { sets: [[6, 1]], players: [{ id: 40 }, { id: 6 }] })
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  const card = page.getByRole('article').filter({ hasText: 'Marko Lisičar' }).first()
  await press(card, 'Potvrdi rezultat')
  await expect(card).toContainText('Rezultat je potvrđen')
})

test('a match of a league is entered for the league', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  await press(page, 'Unesi rezultat')
  const dialog = page.getByRole('dialog')
  await press(dialog, 'Zimska liga')
  await dialog.getByRole('button', { name: 'Marko Lisičar' }).first().click()
  await enter(dialog, 6, 3)
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Dalje')
  const [request] = await Promise.all([page.waitForRequest(sent => sent.method() === 'POST' && sent.url().endsWith('/v2/result')), press(dialog, 'Potvrdi')])
  expect(request.postDataJSON()).toMatchObject({ game_id: expect.any(Number), verified: null, sets: [[6, 3], [0, 0], [0, 0], [0, 0], [0, 0]] })
})

test('a player disputes a result, an administrator deletes one; both are asked first', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  const asked = page.getByRole('article').filter({ hasText: 'Lana Zebec' }).first()
  // Its answer gets lost.
  await page.route('**/dispute', async route => {
    await route.fetch()
    await route.abort()
  })
  await press(asked, 'Ospori rezultat')
  await press(page.getByRole('dialog'), 'Da')
  await expect(asked).toContainText('Rezultat je osporen')
  await expect(asked.getByRole('button')).toHaveCount(0)

  const admin = await openAs(browser, baseURL, 'admin@example.com', '/en/result')
  const total = admin.getByText(/^Total matches: [1-9]\d*$/)
  const before = Number((await total.textContent())!.replace(/\D/g, ''))
  await admin.getByRole('button', { name: 'Options' }).first().click()
  const dialog = admin.getByRole('dialog')
  await press(dialog, 'Delete result')
  await press(dialog, 'Confirm')
  await press(dialog, 'Yes')
  await expect(total).toHaveText(`Total matches: ${before - 1}`)
})

test('a match that was scored live stands among the results; its correction starts from the stored score', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/result')
  const scoredLive = page.getByRole('article').filter({ hasText: /77.*6.*65.*3/ }).first()
  await scoredLive.getByRole('button', { name: 'Options' }).click()
  const dialog = page.getByRole('dialog').last()
  await press(dialog, 'Edit result')
  await press(dialog, 'Confirm')
  await expect(dialog.getByRole('button', { pressed: true })).toHaveText(['77', '65'])
  await press(dialog, 'Next Set')
  await enter(dialog, 6, 4)
  await press(dialog, 'The match is over')
  const [request] = await Promise.all([page.waitForRequest(sent => sent.method() === 'PUT'), press(dialog, 'Confirm')])
  expect(request.postDataJSON()).toMatchObject({ sets: [[7, 6], [6, 4], [0, 0], [0, 0], [0, 0]], tie_break: [[7, 5], [0, 0], [0, 0], [0, 0], [0, 0]] })
})

test('a tap beside the dialog loses no score unasked', async ({ page }) => {
  const dialog = await openFriendly(page)
  await press(dialog, 'Borna Vidmar')
  await enter(dialog, 6, 3)
  await page.mouse.click(195, 8)
  const question = page.getByRole('dialog').last()
  await expect(question).toContainText('Potvrdom će uneseni podaci biti izbrisani')
  await press(question, 'Ne')
  await press(dialog, 'Gotov meč')
  await page.keyboard.press('Escape')
  await page.getByRole('dialog').last().getByRole('button', { name: 'Da' }).press('Enter')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'Unesi rezultat', exact: true })).toBeFocused()
})

test('a failed question for the own competitions is no answer', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto('/result')
  await page.route('**/v2/tournament?*', route => route.abort())
  await press(page, 'Unesi rezultat')
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('alert')).toContainText('Došlo je do greške')
  await press(dialog, 'Prijateljski meč')
  await press(dialog, 'Nazad')
  await page.unroute('**/v2/tournament?*')
  // He plays in none, so that only a friendly match is left.
  await press(dialog, 'Pokušaj ponovno')
  await expect(dialog.getByPlaceholder('Pronađi protivnika')).toBeVisible()
})
