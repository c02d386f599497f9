/*
 * Plays through the result form at the size of a phone: singles, doubles, league and friendly
 * matches, and then confirming, disputing, correcting and deleting results. Most steps go through
 * press and enterScore, which tap buttons inside the open dialog, and openFriendly brings a
 * signed-in member to the first step of a friendly match. Sent requests are captured where the
 * stored form of the score matters. Some tests drop responses or block requests to see how the
 * form recovers.
 */
import type { Locator, Page } from '@playwright/test'
import { apiClient, expect, openAs, signIn, test } from './app'

test.use({ viewport: { width: 390, height: 844 }, locale: 'hr' })

/**
 * Full names matter for scores: "7" must not find a button whose name goes on with tie-break
 * points, and "Da" must not find "Dalje".
 */
const press = (scope: Page | Locator, name: string) => scope.getByRole('button', { name, exact: true }).click()

/** Taps the games or tie-break points of each side. */
async function enterScore(dialog: Locator, ...points: number[]) {
  // The position of a number is its side: 7, 6 taps 7 in the first group and then 6 in the second.
  // The taps run one after another, since the dialog can change after each.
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

test('a member enters a singles match with two tie-breaks; the opponent confirms it and sees the new ranking points', async ({ page, browser, baseURL }) => {
  const dialog = await openFriendly(page)
  await dialog.getByPlaceholder('Pronađi protivnika').fill('Habulin')
  await press(dialog, 'Ines Habulin')
  // The next set stays closed until this one has a score.
  await expect(dialog.getByRole('button', { name: 'Sljedeći set' })).toBeDisabled()
  await enterScore(dialog, 7, 6)
  // A set of 7:6 leads to a question about the tie-break. After "Da" the same two groups take its
  // points, so the second call enters 7:4 as points, not games.
  await press(dialog, 'Da')
  await enterScore(dialog, 7, 4)
  await press(dialog, 'Spremi')
  await press(dialog, 'Sljedeći set')
  await enterScore(dialog, 4, 6)
  // Each side has won one set, so the match can't end before a deciding tie-break.
  await expect(dialog.getByRole('button', { name: 'Gotov meč' })).toBeDisabled()
  await press(dialog, 'Unesi meč tie-break')
  await enterScore(dialog, 10, 8)
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Zemlja')
  // The text runs side by side, not set by set: 7 (7), 4, 10 for the first player, then 6 (4), 6,
  // 8 for the second.
  await expect(dialog.getByRole('article')).toContainText(/7 Tie-break\s7.*4.*10.*6 Tie-break\s4.*6.*8/)
  await press(dialog, 'Potvrdi')
  await press(dialog, 'PRESKOČI')
  await expect(dialog).toBeHidden()

  const opponent = await openAs(browser, baseURL, 'organiser@example.com', '/')
  const card = opponent.getByRole('article').filter({ hasText: 'Ines Habulin' }).first()
  await expect(card).toContainText('Nepotvrđeno')
  await press(card, 'Potvrdi rezultat')
  await expect(card).toContainText('Rezultat je potvrđen')
  // One player gains points and the other loses them. The decimals are optional and follow a
  // Croatian comma, as in +12,5.
  await expect(card).toContainText(/\+\d+(,\d+)? bodova.*-\d+(,\d+)? bodova/)
  await expect(card).not.toContainText('Nepotvrđeno')
})

test('a member enters a doubles match, starting with their own pair; the back button returns to the previous step', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await page.getByRole('link', { name: 'Pregledaj sve rezultate' }).click()
  await press(page, 'Unesi rezultat')
  const dialog = page.getByRole('dialog')
  await press(dialog, 'Prijateljski meč')
  await press(dialog, 'Unesi rezultat parova')
  await expect(dialog.getByRole('heading', { name: 'Odaberi prvi par' })).toBeVisible()
  await press(dialog, 'Subotnji par')
  // The focused row has disappeared, but the focus stays in the dialog.
  await expect(dialog.locator(':focus')).toHaveCount(1)
  await press(dialog, 'Aichinger / Bertolini')
  await press(dialog, 'Dalje')
  await enterScore(dialog, 6, 2)
  await press(dialog, 'Gotov meč')
  // Browser history has to follow the steps of the dialog: going back from the step after the
  // score shows the first set again and keeps the dialog open. The score is still there, as the
  // match can be ended without entering it anew.
  await page.goBack()
  await expect(dialog.getByRole('heading', { name: '1. set' })).toBeVisible()
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Dalje')
  await press(dialog, 'Potvrdi')
  await expect(page.getByText('Uspješno ste upisali rezultat')).toBeVisible()
  await expect(dialog).toBeHidden()
})

test('a member saves a result once when the response is lost', async ({ page }) => {
  const dialog = await openFriendly(page)
  await press(dialog, 'Borna Vidmar')
  await enterScore(dialog, 6, 3)
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Dalje')
  // Counts the attempts to save, and is raised before the request is passed on, so a repeated
  // attempt would show even if it failed.
  let sent = 0
  // The pattern ends at the path, so a request for results with a query goes through untouched and
  // can find the saved one.
  await page.route('**/v2/result', async route => {
    sent++
    // The back end replaces `created_at`, so the application must find the saved result without it.
    await route.fetch({ postData: JSON.stringify({ ...route.request().postDataJSON(), created_at: '2999-01-01T12:00:00.000Z' }) })
    // The back end has stored the result by now; only its answer is dropped.
    await route.abort()
  })
  await press(dialog, 'Potvrdi')
  await expect(page.getByText('Uspješno ste upisali rezultat')).toBeVisible()
  await expect(dialog.getByRole('heading', { name: 'Profiliraj igrača' })).toBeVisible()
  // The success message must come from finding the stored result, not from sending it a second
  // time.
  expect(sent).toBe(1)
})

test('a player confirms a result entered by an administrator', async ({ page }) => {
  // Saved through the API before the page opens, so the member meets the result as one that
  // somebody else entered.
  await (await apiClient(page))('POST', 'result', { sets: [[6, 1]], players: [{ id: 40 }, { id: 6 }] })
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  const card = page.getByRole('article').filter({ hasText: 'Marko Lisičar' }).first()
  await press(card, 'Potvrdi rezultat')
  await expect(card).toContainText('Rezultat je potvrđen')
})

test('a member enters the result of a league match', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  await press(page, 'Unesi rezultat')
  const dialog = page.getByRole('dialog')
  await press(dialog, 'Klupska liga')
  await dialog.getByRole('button', { name: 'Marko Lisičar' }).first().click()
  await enterScore(dialog, 6, 3)
  await press(dialog, 'Gotov meč')
  await press(dialog, 'Dalje')
  // The wait stands first in the list, so it is already listening when the button is pressed. The
  // method is checked as well because reading results can use the same path.
  const [request] = await Promise.all([page.waitForRequest(sent => sent.method() === 'POST' && sent.url().endsWith('/v2/result')), press(dialog, 'Potvrdi')])
  // A score is sent as five sets, with those not played filled up as 0:0. The result also goes out
  // unverified.
  expect(request.postDataJSON()).toMatchObject({
    game_id: expect.any(Number),
    verified: null,
    sets: [[6, 3], [0, 0], [0, 0], [0, 0], [0, 0]],
  })
})

test('a player disputes and an administrator deletes a result, both after a confirmation dialog', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/result')
  const unconfirmed = page.getByRole('article').filter({ hasText: 'Lana Zebec' }).first()
  // The response is lost.
  await page.route('**/dispute', async route => {
    // The dispute reaches the back end and only the answer is lost, so the card must still end up
    // as disputed and offer no more buttons.
    await route.fetch()
    await route.abort()
  })
  await press(unconfirmed, 'Ospori rezultat')
  await press(page.getByRole('dialog'), 'Da')
  await expect(unconfirmed).toContainText('Rezultat je osporen')
  await expect(unconfirmed.getByRole('button')).toHaveCount(0)

  const admin = await openAs(browser, baseURL, 'admin@example.com', '/en/result')
  // The number can't start with 0, so reading the text waits for a loaded total. The same pattern
  // has to match after the deletion, which calls for at least two matches.
  const total = admin.getByText(/^Total matches: [1-9]\d*$/)
  // Keeps only the digits: "Total matches: 57" gives 57, and 56 is expected at the end.
  const before = Number((await total.textContent())!.replace(/\D/g, ''))
  await admin.getByRole('button', { name: 'Options' }).first().click()
  const dialog = admin.getByRole('dialog')
  await press(dialog, 'Delete result')
  await press(dialog, 'Confirm')
  await press(dialog, 'Yes')
  await expect(total).toHaveText(`Total matches: ${before - 1}`)
})

test('an administrator corrects the result of a match scored live, starting from the stored score', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/result')
  // Finds the match by its score, one side after the other: 7 (7), 6 against 6 (5), 3.
  const scoredLive = page.getByRole('article').filter({ hasText: /7 Tie-break\s7.*6.*6 Tie-break\s5.*3/ }).first()
  await scoredLive.getByRole('button', { name: 'Options' }).click()
  // Looked up at each step, so it means whichever dialog was opened last.
  const dialog = page.getByRole('dialog').last()
  await press(dialog, 'Edit result')
  await press(dialog, 'Confirm')
  // A list of texts also fixes the number and order of the pressed buttons: just the stored 7:6
  // with 7:5 in the tie-break, and nothing else preselected.
  await expect(dialog.getByRole('button', { pressed: true })).toHaveText(['7Tie-break 7', '6Tie-break 5'])
  await press(dialog, 'Next Set')
  // Replaces the stored 6:3 of the second set.
  await enterScore(dialog, 6, 4)
  await press(dialog, 'The match is over')
  const [request] = await Promise.all([page.waitForRequest(sent => sent.method() === 'PUT'), press(dialog, 'Confirm')])
  // Tie-break points travel in a list of their own, matched to the sets by index: 7:6 goes with
  // 7:5, and 6:4 with 0:0.
  expect(request.postDataJSON()).toMatchObject({
    sets: [[7, 6], [6, 4], [0, 0], [0, 0], [0, 0]],
    tie_break: [[7, 5], [0, 0], [0, 0], [0, 0], [0, 0]],
  })
})

test('a member who taps outside the dialog is asked before the score is discarded', async ({ page }) => {
  const dialog = await openFriendly(page)
  await press(dialog, 'Borna Vidmar')
  await enterScore(dialog, 6, 3)
  // Halfway across the 390 pixels and 8 from the top, a spot above the dialog.
  await page.mouse.click(195, 8)
  const question = page.getByRole('dialog').last()
  await expect(question).toContainText('Potvrdom će uneseni podaci biti izbrisani')
  // After "Ne" the question closes and the score is kept, so the match can be ended right away.
  // The dialog locator again matches a single element.
  await press(question, 'Ne')
  await press(dialog, 'Gotov meč')
  await page.keyboard.press('Escape')
  // Answered with the keyboard, after which the focus must return to the button that opened the
  // form.
  await page.getByRole('dialog').last().getByRole('button', { name: 'Da' }).press('Enter')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'Unesi rezultat', exact: true })).toBeFocused()
})

test('a player whose competitions fail to load can enter a friendly match or try again', async ({ page }) => {
  await signIn(page, 'cashier@example.com')
  await page.goto('/result')
  await page.route('**/v2/tournament?*', route => route.abort())
  await press(page, 'Unesi rezultat')
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('alert')).toContainText('Došlo je do greške')
  await press(dialog, 'Prijateljski meč')
  // Returns from the friendly form to the first step, where the failed loading can be tried again.
  await press(dialog, 'Nazad')
  await page.unroute('**/v2/tournament?*')
  // The cashier plays in no competition, so the form for a friendly match opens.
  await press(dialog, 'Pokušaj ponovno')
  await expect(dialog.getByPlaceholder('Pronađi protivnika')).toBeVisible()
})
