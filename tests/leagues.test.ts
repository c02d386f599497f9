/*
 * Takes leagues through their life in the browser: the wizard, registration, groups, results, the
 * end and the next cycle, and separately the settings and the interest of members. Each test is
 * one long path in which a step relies on what the previous ones saved. Other players act in pages
 * of their own from `openAs`, and the first page reloads or navigates to see what they did. Most
 * steps go by the Croatian labels, which is why the administrator's language is changed before any
 * page is opened.
 */
import type { Page } from '@playwright/test'
import { expect, openAs, signIn, test } from './app'

// Requests that a worker lets pass can't be made to fail here.
test.use({ serviceWorkers: 'block' })

/**
 * Adds whole days in milliseconds and keeps the first ten characters, the form a date field takes:
 * `day(4)` adds 345,600,000 ms. The day is that of UTC, which near midnight can differ from the
 * local one.
 */
const day = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10)
/**
 * The wizard's steps use one of two labels for going on. The click waits until the button is
 * enabled, so a step with invalid input makes the test stop here.
 */
const next = (page: Page) => page.getByRole('button', { name: /^(Dalje|Sljedeći korak)$/ }).click()

/** The administrator reads English until he chooses otherwise. */
async function signInAdmin(page: Page) {
  await signIn(page, 'admin@example.com')
  // The cookie holds the complete header value in percent-encoded form, so it is decoded before it
  // is sent. It exists only after the sign-in above.
  const token = (await page.context().cookies()).find(({ name }) => name === 'auth._token.password_grant')!.value
  await page.request.post('/v2/me/set-locale', { data: { locale: 'hr' }, headers: { Authorization: decodeURIComponent(token) } })
}

test('a league goes from its wizard to its next cycle', async ({ page, browser, baseURL }) => {
  // Triples the time limit, since one test passes through the whole life of a league.
  test.slow()
  await signInAdmin(page)
  await page.goto('/liga')
  await page.getByRole('link', { name: 'Nova liga' }).click()
  await page.getByRole('link', { name: /Liga — piramida/ }).click()

  // An empty name must block the first step.
  await expect(page.getByRole('button', { name: 'Dalje' })).toBeDisabled()
  await page.getByLabel('Naziv lige').fill('Proljetna piramida')
  await next(page)
  await page.getByRole('button', { name: 'Otvorene prijave' }).click()
  await page.getByLabel('Rok za završetak prijava').fill(day(4))
  await page.getByLabel('Rok za završetak lige').fill(day(60))
  await next(page)
  // From here the sizes are changed by one from their defaults: a group more, a player fewer in
  // each, one more who moves up. The next step then has to refuse any relegation.
  await page.getByRole('button', { name: 'Broj natjecateljskih grupa +' }).click()
  await next(page)
  await page.getByRole('button', { name: 'Broj igrača u grupi −' }).click()
  await next(page)
  await page.getByRole('button', { name: 'Broj napredovanja u grupi +' }).click()
  await next(page)
  await expect(page.getByRole('button', { name: 'Broj ispadanja u grupi +' })).toBeDisabled()
  await next(page)
  await next(page)
  await page.getByRole('button', { name: '2 seta' }).click()
  // Three steps are accepted with their defaults.
  for (let step = 0; step < 3; step++) await next(page)
  await page.getByRole('button', { name: 'Broj bodova za pobjedu +' }).click()
  await next(page)
  await next(page)
  await page.getByRole('button', { name: 'Spremi ligu' }).click()
  await expect(page.getByText('Uspješno ste spremili novu ligu')).toBeVisible()
  // The document is built in memory, so no fixture file is needed on disk.
  await page.getByLabel('Unesi dokument').setInputFiles({ name: 'pravila.txt', mimeType: 'text/plain', buffer: Buffer.from('Fair play') })
  await page.getByRole('button', { name: 'Spremi dokument' }).click()
  await expect(page.getByText('pravila.txt')).toBeVisible()
  await next(page)

  // This limit is what closes the registration after the fourth player below.
  await page.getByRole('button', { name: 'Limit: 4 igrača' }).click()
  await page.getByRole('button', { name: 'Objavi ligu' }).click()
  await page.getByRole('link', { name: /Proljetna piramida/ }).click()
  await expect(page).toHaveURL(/open-onboarding$/)
  // The players open this same address, so it is kept before the page moves on.
  const registration = page.url()

  // Four get in by themselves, the fifth comes too late.
  for (const email of ['member', 'organiser', 'trainer', 'cashier']) {
    // The players register one after another, which makes it certain that the limit is reached
    // before the fifth one arrives.
    const player = await openAs(browser, baseURL, `${email}@example.com`, registration)
    await player.getByRole('button', { name: 'Prijavi interes' }).click()
    await expect(player.getByText('Prijavljeni ste u ligu')).toBeVisible()
    await player.context().close()
  }
  const late = await openAs(browser, baseURL, 'player24@example.com', registration)
  await expect(late.getByText('Prijave u ligu su završene')).toBeVisible()
  await late.context().close()

  // The page was opened before anybody had registered, so it is loaded again before the
  // registration is closed.
  await page.reload()
  await page.getByRole('button', { name: 'Završi prijave' }).click()
  await page.getByRole('button', { name: 'Po jačini' }).click()
  // Finds a group by its heading, not by its position. A locator is evaluated at each use, so
  // `group('Grupa 2')` still means the same group after the order changes.
  const group = (name: string) => page.locator('.group', { has: page.getByRole('heading', { name }) })
  await expect(group('Grupa 2').getByRole('button', { name: /^Ukloni/ })).toHaveCount(2)

  // One player moves by hand, and the groups change places.
  await group('Grupa 2').getByRole('button', { name: /^Ukloni/ }).first().click()
  // With a player missing from a group, the page must say what the start of the league still
  // needs.
  await expect(page.getByText('Ligu možete pokrenuti nakon')).toBeVisible()
  await group('Grupa 2').getByRole('button', { name: /Dodaj igrača/ }).click()
  // The locator has no `first()`, so the click also demands that exactly one player is on offer:
  // the one just removed.
  await page.getByRole('dialog').locator('button.line').click()
  // The handle is moved with the keyboard, which needs no drag coordinates.
  await group('Grupa 2').getByRole('button', { name: 'Premjesti grupu Grupa 2' }).press('ArrowUp')
  await expect(page.getByText('Redoslijed je spremljen')).toBeVisible()
  await expect(page.locator('.group h3').first()).toHaveText('Grupa 2')

  await page.getByRole('button', { name: 'Započni ligu' }).click()
  await expect(page.getByText('0/2')).toBeVisible()
  await group('Grupa 1').getByRole('button', { name: 'Prikaži mečeve' }).click()
  // This click demands a single match in the group, which is what two players give.
  await group('Grupa 1').getByRole('button', { name: 'Opcije meča' }).click()
  await page.getByRole('dialog').getByRole('button', { name: /^Predaja:/ }).first().click()
  await page.getByRole('dialog').getByRole('button', { name: 'Potvrdi' }).click()
  await expect(group('Grupa 1').getByText(/^Predaja: /)).toBeVisible()

  // One match has been forfeited and nothing was entered for the other group, so a league can be
  // concluded with a match still open.
  await page.getByRole('button', { name: 'Zaključi ligu' }).click()
  await page.getByRole('button', { name: 'Novi ciklus' }).click()
  await page.getByRole('button', { name: 'Aktiviraj novi ciklus' }).click()
  await expect(page).toHaveURL(/cycle_create$/)
  await page.getByRole('button', { name: 'Prema rezultatu' }).click()
  await expect(page.getByText('Raspodijelili ste igrače prema rezultatima prošlog ciklusa')).toBeVisible()
  await page.getByRole('button', { name: 'Pokreni novi ciklus' }).click()
  // Starting a new cycle must leave the finished one within reach.
  await page.getByRole('button', { name: 'Prethodni ciklus' }).click()
  await expect(page.getByText('Liga je završena')).toBeVisible()
})

test('a member plays his next match, and the table follows', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await page.getByRole('link', { name: /^Zimska liga/ }).click()
  // Defined once and used again after the last navigation, where it is looked up in the new page.
  // The points go from 3 to 6, so the win is worth 3.
  const place = page.getByRole('link', { name: /Grupa 4/ })
  await expect(place).toContainText('Bodova 3')
  await page.getByRole('button', { name: 'Unesi rezultat' }).click()
  const match = page.getByRole('article').first()
  await expect(match).toContainText('Hrvoje Aichinger')
  // The button has the same label as the one that led here, so it is searched within the match.
  await match.getByRole('button', { name: 'Unesi rezultat' }).click()

  const dialog = page.getByRole('dialog')
  // `exact` keeps short names from matching longer labels in the same dialog.
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).click()
  // Both sets are entered as 6:2. The first leads to another set and the second ends the match, so
  // the button to go on differs.
  for (const goOn of ['Sljedeći set', 'Gotov meč']) {
    await dialog.getByRole('group').first().getByRole('button', { name: '6', exact: true }).click()
    await dialog.getByRole('group').nth(1).getByRole('button', { name: '2', exact: true }).click()
    await press(goOn)
  }
  await press('Dalje')
  await press('Potvrdi')
  await press('PRESKOČI')
  await expect(page).toHaveURL(/\/result\/\d+$/)

  // The opponent opens the address of this very result, which is why the address is checked for
  // its number first.
  const opponent = await openAs(browser, baseURL, 'player33@example.com', page.url())
  await opponent.getByRole('button', { name: 'Potvrdi rezultat' }).click()
  // Leaving the result's page shows that the confirmation is through. Loading the table earlier
  // could still give the old points.
  await expect(opponent).toHaveURL(/\/result$/)
  await page.goto('/liga/1')
  await expect(place).toContainText('Bodova 6')
})

test('a doubles Elo league runs from its wizard to its finish', async ({ page }) => {
  test.slow()
  await signInAdmin(page)
  await page.goto('/liga/select')
  await page.getByRole('link', { name: /Liga — ELO/ }).click()
  await page.getByLabel('Naziv lige').fill('Parovi bez ždrijeba')
  await next(page)
  await page.getByRole('button', { name: 'Parovi' }).click()
  await next(page)
  await page.getByRole('button', { name: 'Spremi ligu' }).click()
  await next(page)

  for (const name of ['Subotnji par', 'Aichinger / Bertolini']) await page.getByRole('checkbox', { name }).check()
  // The label repeats the number of chosen pairs, so the click fails if one of the two checkboxes
  // did not count.
  await page.getByRole('button', { name: 'Spremi (2)' }).click()
  await expect(page.getByText('Popis igrača (2)')).toBeVisible()
  await page.getByRole('button', { name: 'Započni ligu' }).click()
  // No match has been played, so the pair still has its starting rating.
  await expect(page.getByRole('link', { name: /Subotnji par/ })).toContainText('1500')

  // Somebody who is no pair of the league finds no match to enter.
  await expect(page.getByRole('button', { name: 'Unesi rezultat' })).toHaveCount(0)
  await page.getByRole('button', { name: 'Zaključi ligu' }).click()
  await page.getByRole('button', { name: 'Aktiviraj ligu' }).click()
  // The button to conclude is back, which shows that the league runs again after being
  // reactivated.
  await expect(page.getByRole('button', { name: 'Zaključi ligu' })).toBeVisible()
})

test('a pair’s player signs it up and out; a running league without a place takes his interest', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/liga')
  await page.getByRole('link', { name: /Mješoviti parovi/ }).click()
  // Other rows can have the same button, so it is looked up in the row of this pair.
  await page.locator('.line', { hasText: 'Subotnji par' }).getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page.getByText('Prijavljeni ste u ligu')).toBeVisible()
  // The three entries become four with this pair and go back to three when it is withdrawn.
  await expect(page.getByRole('tab', { name: 'Prijavljeni (4)' })).toHaveAttribute('aria-selected', 'true')
  await page.getByRole('button', { name: 'Odjavi se' }).click()
  await expect(page.getByRole('tab', { name: 'Prijavljeni (3)' })).toBeVisible()

  await page.goto('/liga#4')
  await page.getByRole('link', { name: /Liga veterana/ }).click()
  await page.getByRole('button', { name: 'Prijavi interes' }).click()
  await expect(page.getByText('Iskazali ste interes za ovo natjecanje')).toBeVisible()
  await page.getByRole('button', { name: 'Odjavite se' }).click()
  await expect(page.getByRole('button', { name: 'Prijavi interes' })).toBeVisible()
})

test('what is typed in the settings survives a new document; a failed change says so', async ({ page }) => {
  await signIn(page, 'organiser@example.com')
  await page.goto('/liga/1')
  await page.getByRole('link', { name: 'Uredi ligu' }).click()
  await expect(page.getByLabel('Naziv lige')).toHaveValue('Zimska liga')
  // Nothing has been changed yet, so there must be nothing to save.
  await expect(page.getByRole('button', { name: 'Spremi izmjene' })).toHaveCount(0)
  await page.getByLabel('Naziv lige').fill('Zimska liga 2')
  await page.getByLabel('Unesi dokument').setInputFiles({ name: 'raspored.txt', mimeType: 'text/plain', buffer: Buffer.from('x') })
  await page.getByRole('button', { name: 'Spremi dokument' }).click()
  await expect(page.getByText('raspored.txt')).toBeVisible()
  // Saving the document must not put the stored name back over the typed one.
  await expect(page.getByLabel('Naziv lige')).toHaveValue('Zimska liga 2')

  // Fails the saving alone; requests with other methods to the same address go through.
  await page.route('**/v2/league/1', route => (route.request().method() === 'PUT' ? route.fulfill({ status: 500 }) : route.continue()))
  await page.getByRole('button', { name: 'Spremi izmjene' }).click()
  await expect(page.getByText('Došlo je do greške. Provjerite')).toBeVisible()
  await page.unroute('**/v2/league/1')
  // Pressing the button again without typing must be enough, so the failed attempt has to keep the
  // typed name.
  await page.getByRole('button', { name: 'Spremi izmjene' }).click()
  await expect(page.getByRole('heading', { name: 'Zimska liga 2' })).toBeVisible()
  await page.getByRole('tab', { name: 'Info' }).click()
  // The wait begins before the click, or the download could start unnoticed.
  const download = page.waitForEvent('download')
  await page.getByRole('link', { name: 'raspored.txt' }).click()
  expect((await download).suggestedFilename()).toBe('raspored.txt')
})
