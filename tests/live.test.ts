/*
 * Scores tennis matches live from an umpire's page and checks what other windows make of it:
 * signed-in members, visitors, a list of results and a second umpire. `openMatch` has to come
 * first, then `start`, because the latter presses buttons on the page the former opened; after
 * that `resultAddress` gives the address that viewers open. Scores are compared as a single line
 * of text by `expectScore`, which keeps reading until the pages have caught up.
 */
import type { Browser, Page } from '@playwright/test'
import { apiClient, expect, openAs, signIn, test } from './app'

const [first, second] = ['Marko Lisičar', 'Hrvoje Aichinger']
/**
 * Names must match exactly, since labels such as `Da` are also parts of longer ones.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const point = (page: Page, player: string) => tap(page, `Poen ${player}`)

/** The games of each set and the current points, "6 3 40 / 4 2 15". Tie-break points follow the games: "6 Tie-break 7". */
const score = (page: Page) => page.locator('.live-row').evaluateAll(rows =>
  rows.map(row => [...row.querySelectorAll('.set, .points')].map(cell => cell.textContent!.trim().replaceAll('\u00a0', ' ')).join(' ')).join(' / '))
/**
 * A change reaches other windows with a delay, so the score is read again until it fits or the
 * time is up.
 */
const expectScore = (page: Page, text: string) => expect.poll(() => score(page)).toBe(text)

/** Opens the umpire's page of a league match that has a court. */
async function openMatch(page: Page) {
  await signIn(page, 'organiser@example.com')
  const { data } = await (await apiClient(page, 'organiser@example.com'))('GET', 'reservation?filter[player]=6&limit=100')
  // Reservations without a game are skipped by `?.`. If none has `second` in second place, `find`
  // gives undefined and the destructuring throws.
  const { game } = data.find(({ game }: { game: { players: { display_name: string }[] } | null }) =>
    game?.players[1]!.display_name === second)
  await page.goto(`/live/${game.id}`)
}

async function start(page: Page) {
  await tap(page, 'Započni prijenos')
  // Choosing `first` here makes him the first to serve, which the serve-by-serve test relies on.
  await tap(page, first!)
  await tap(page, 'Potvrdi')
}

const resultAddress = async (page: Page) => (await page.getByRole('link', { name: 'Prikaži uživo' }).getAttribute('href'))!

async function openAsVisitor(browser: Browser, baseURL: string | undefined, address: string) {
  // A fresh context has no session, so this page belongs to somebody who isn't signed in.
  const page = await (await browser.newContext({ baseURL, locale: 'hr' })).newPage()
  // Until the page opens a socket there is nothing to close, and the call fails loudly instead of
  // doing nothing.
  let drop = (): void => {
    throw new Error('No connection to drop')
  }
  // Must be set up before the navigation, because sockets that are already open aren't routed. The
  // handler runs for each new connection and points `drop` at the latest one.
  await page.routeWebSocket(/\/app\//, socket => {
    socket.connectToServer()
    drop = () => void socket.close()
  })
  await page.goto(address)
  // The wrapper reads `drop` when it is called. Returning the variable itself would hand out
  // whatever function it held at that moment, and a later reconnection would go unnoticed.
  return { page, drop: () => drop() }
}

test('viewers see each point of a tie-break live, also after losing the connection', async ({ page, browser, baseURL }) => {
  test.slow()
  await openMatch(page)
  // Sets the games to 1:1 before the start, so that the tie-break doesn't begin from zero.
  await tap(page, '+1')
  await page.getByRole('button', { name: `${second}, 1. set` }).click()
  await tap(page, '+1')
  await start(page)
  const address = await resultAddress(page)
  const member = await openAs(browser, baseURL, 'member@example.com', address)
  const display = await openAsVisitor(browser, baseURL, `${address}/display`)
  const stream = await openAsVisitor(browser, baseURL, `${address}/stream`)
  const viewers = [member, display.page, stream.page]
  const list = await openAs(browser, baseURL, 'member@example.com', '/result')
  const card = list.getByRole('article').first()
  await expect(card).toContainText('Rezultat uživo')

  await tap(page, 'Unesi tie-break')
  // Three points for the first player and one for the second, which is the 3 and 1 expected below,
  // shown with the set and again as current points.
  for (const player of [first, first, second, first]) await point(page, player!)
  for (const viewer of viewers) await expectScore(viewer, '1 Tie-break 3 3 / 1 Tie-break 1 1')
  // This text is read without replacing non-breaking spaces, and `\s` matches those too.
  await expect(card).toContainText(/Tie-break\s3/)

  // The connection is cut right before the change, so the display can show 2 instead of 3 only if
  // it catches up by itself.
  display.drop()
  await tap(page, 'Vrati poen')
  await expect(page.getByRole('button', { name: 'Vrati poen' })).toBeDisabled()
  for (const viewer of viewers) await expectScore(viewer, '1 Tie-break 2 2 / 1 Tie-break 1 1')

  await tap(page, 'Pauziraj')
  for (const viewer of [member, display.page]) await expect(viewer.getByText('Pauza')).toBeVisible()
  await tap(page, 'Pokreni')
  await tap(page, 'Gotov tie-break')
  // The tie-break ends at 2:1, so its winner goes from 1 game to 2, and a new set opens with 0
  // games and 0 points.
  for (const viewer of viewers) await expectScore(viewer, '2 Tie-break 2 0 0 / 1 Tie-break 1 0 0')
  await tap(page, 'Gotov meč')
  await tap(page, 'Da')
  await expect(page).toHaveURL('/schedule')
  await expect(member.getByText('Nepotvrđeno')).toBeVisible()
  await expect(card).toContainText('Nepotvrđeno')
  await expect(stream.page.locator('.live-score')).toBeHidden()
})

test('an umpire loses no points while offline or when scoring in two windows', async ({ page, context, browser, baseURL }) => {
  test.slow()
  await openMatch(page)
  // Just the first attempt fails; `start` then presses the same button again and gets through.
  await page.route('**/live', route => route.abort(), { times: 1 })
  await tap(page, 'Započni prijenos')
  await expect(page.getByText('Došlo je do greške')).toBeVisible()
  await start(page)
  const other = await openAs(browser, baseURL, 'organiser@example.com', page.url())
  const stream = await openAsVisitor(browser, baseURL, `${await resultAddress(page)}/stream`)

  await point(page, first!)
  await expectScore(other, '0 15 / 0 0')
  // The second umpire's page stays online and shows what was really saved: after the connection
  // returns, both points made offline must be there, 15 and 30.
  await context.setOffline(true)
  await point(page, second!)
  await point(page, second!)
  await expect(page.getByText('Posljednji poeni još nisu spremljeni')).toBeVisible()
  await context.setOffline(false)
  await expectScore(other, '0 15 / 0 30')

  // The other window goes on from 15:30, so the first one must take over 30:30 and not keep its
  // own state.
  await point(other, first!)
  await expectScore(page, '0 30 / 0 30')
  await tap(other, 'Prekini prijenos')
  await tap(other, 'Da')
  await expect(page).toHaveURL('/schedule')
  await expect(page.getByText('Prijenos je završio')).toBeVisible()
  // No event reports the deleted result: the page requests it again after 2, 10 and 60 seconds.
  await expect(stream.page.getByText(first!).first()).toBeHidden({ timeout: 75_000 })
})

test('an umpire scores one point after the other with the Enter key, and a double press counts once', async ({ page }) => {
  await openMatch(page)
  await start(page)
  const button = page.getByRole('button', { name: `Poen ${second}` })
  await button.focus()
  for (const points of [15, 30]) {
    await page.keyboard.press('Enter')
    await expectScore(page, `0 0 / 0 ${points}`)
    // A disabled button ignores the key, so the next press waits. The focus isn't set again, which
    // means the button must keep it from point to point.
    await expect(button).toBeEnabled()
  }
  // Both clicks happen in one script, with no pause for the page to react in between. Counted
  // twice, they would lead from 30 past 40 to a won game, `0 0 / 1 0`.
  await button.evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })
  await expectScore(page, '0 0 / 0 40')
  await expect(button).toBeEnabled()
  await page.keyboard.press('Enter')
  await expectScore(page, '0 0 / 1 0')

  // The players change ends, and their buttons with them.
  const positions = () => Promise.all([first, second].map(async name => (await page.getByRole('button', { name: `Poen ${name}` }).boundingBox())!.x))
  // After the first game the button of `first` must lie to the right of the other. The next Enter
  // then shows that the focus moved along with the button.
  await expect.poll(async () => (await positions())[0]! > (await positions())[1]!).toBe(true)
  await page.keyboard.press('Enter')
  await expectScore(page, '0 0 / 1 15')
})

test('an umpire scores serve by serve: a double tap counts once, and undoing a point returns to the same serve', async ({ page }) => {
  await openMatch(page)
  await start(page)
  await tap(page, 'Napredan unos rezultata')
  // The second tap must neither score nor choose a winner: both `Winner` buttons are still on
  // offer and the score is 0.
  await page.getByRole('button', { name: 'Dobar servis' }).dblclick()
  await expect(page.getByRole('button', { name: 'Winner' })).toHaveCount(2)
  await expectScore(page, '0 0 / 0 0')
  await tap(page, 'Nazad')

  await tap(page, 'Pogreška servisa')
  await expect(page.getByText(`Drugi servis - ${first}`)).toBeVisible()
  await tap(page, 'As')
  await expectScore(page, '0 15 / 0 0')
  await expect(page.getByText(`Prvi servis - ${first}`)).toBeVisible()
  // The ace came on a second serve, so undoing it must lead back there and not to a first serve.
  await tap(page, 'Vrati poen')
  await expectScore(page, '0 0 / 0 0')
  await expect(page.getByText(`Drugi servis - ${first}`)).toBeVisible()
})

test('members comment on a live match until the umpire turns comments off', async ({ page, browser, baseURL }) => {
  await openMatch(page)
  await start(page)
  const address = await resultAddress(page)
  const [reader, writer] = [await openAs(browser, baseURL, 'member@example.com', address), await openAs(browser, baseURL, 'player28@example.com', address)]
  const field = writer.getByPlaceholder('Komentiraj...')
  for (const text of ['Kakav servis!', 'I volej!']) {
    await field.fill(text)
    await field.press('Enter')
    // The field is emptied after a comment is sent. Typing the next one before that could lose its
    // text.
    await expect(field).toHaveValue('')
  }
  // The newest comment is on top, and the older one must appear once, not twice.
  await expect(reader.getByRole('listitem').first()).toContainText('I volej!')
  await expect(reader.getByText('Kakav servis!')).toHaveCount(1)

  // The button's label tells the current state, so pressing it turns the comments off.
  await tap(page, 'Komentari su omogućeni')
  await expect(reader.getByText('Komentari na meč su onemogućeni')).toBeVisible()
  await expect(field).toBeHidden()
})

test('a member compares two players in the schedule, and announces that they will watch the match', async ({ page }) => {
  await signIn(page, 'player40@example.com')
  await page.goto('/schedule')
  await expect(page.getByRole('button', { name: 'Prethodni dan' }).first()).toBeDisabled()
  await page.getByRole('button', { name: 'Sljedeći dan' }).first().click()
  // Several matches can be listed that day, so both texts must occur in the same one. The locator
  // is evaluated again at each use and has to keep fitting after the details open.
  const match = page.getByRole('article').filter({ hasText: 'Dražen' }).filter({ hasText: 'Vjerojatnost pobjede' }).first()
  await match.getByRole('button', { name: 'Prikaži detaljnu statistiku' }).click()
  await expect(match.getByText('Posljednji susreti')).toBeVisible()

  await match.getByRole('button', { name: 'Prijavi dolazak' }).click()
  await expect(page.getByText('Uspješno ste najavili dolazak')).toBeVisible()
  await expect(match.getByText('Najavili dolazak')).toBeVisible()
  // Withdrawing now fails, so the button to withdraw must still be there: the announcement remains
  // in force.
  await page.route('**/v2/reservation/*', route => route.abort())
  await match.getByRole('button', { name: 'Odjavi dolazak' }).click()
  await expect(page.getByText('Došlo je do greške')).toBeVisible()
  await expect(match.getByRole('button', { name: 'Odjavi dolazak' })).toBeVisible()
})
