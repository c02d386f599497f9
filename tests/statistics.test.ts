/*
 * Follows a player through the ranking, profiles, statistics and ratings on a screen the size of a
 * phone. The tests sign in with signIn and read the numbers from the page, mostly comparing them
 * with fixed values of the sample data. The first test also guards the scrolling of the list, and
 * the last one moves the browser's clock and adds a rating through apiClient, without the open
 * page taking part.
 */
import { apiClient, expect, signIn, test } from './app'

test.use({ viewport: { width: 390, height: 844 }, locale: 'hr' })

test('a player sees their rank and the points for a win, and compares themselves with another player', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await page.getByRole('link', { name: 'Pregledaj cijelu rang ljestvicu' }).click()
  const own = page.locator('.own-rank')
  await expect(own).toContainText('Marko Lisičar')
  // Takes the number before the first dot, so '57. Marko' would give '57'. It is compared with the
  // row in the list later. Text without a rank makes the test fail here.
  const rank = (await own.textContent())!.match(/^\s*(\d+)\./)![1]!
  const rows = page.getByRole('article')
  await expect(rows).toHaveCount(20)
  await expect(rows.first()).toContainText(/1\..*\+\d+ \| -\d+/)

  const mine = page.locator('.ranking-row.is-mine')
  // The list starts with 20 rows and grows when its end is reached. Each round scrolls to the row
  // that is last at that time, and the short limit of 500 ms starts the next round soon if the
  // player's own row is still missing.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded()
    await expect(mine).toHaveCount(1, { timeout: 500 })
  }).toPass()
  await expect(mine).toContainText(`${rank}.`)

  await page.getByRole('button', { name: /Dražen Turković/ }).click()
  await page.getByRole('tab', { name: 'Međusobno' }).click()
  await expect(page.getByText('9 : 3')).toBeVisible()
  await page.getByRole('tab', { name: 'Profil' }).click()
  await expect(page.getByText('Igrači koji su profilirali (4)')).toBeVisible()

  const button = mine.getByRole('button').first()
  await button.scrollIntoViewIfNeeded()
  // Remembers where the button is on the screen. Another player's details are open at this point,
  // and the row must not jump away from the finger when the click changes what is open.
  const top = (await button.boundingBox())!.y
  await button.click()
  // The list has to match completely: there is no comparison with oneself, and the tabs of the
  // other player are gone.
  await expect(page.getByRole('tab')).toHaveText(['Statistika', 'Mečevi'])
  // Polls until the layout has settled. Less than 10 pixels of movement is accepted.
  await expect.poll(async () => Math.abs((await button.boundingBox())!.y - top)).toBeLessThan(10)
})

test('a player filters the ranking by age, and switches to pairs', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/rankings')
  const rows = page.getByRole('article')
  await page.getByRole('button', { name: 'Sve' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '70 godina' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Filtriraj' }).click()
  // The choice '70 godina' stands for the group from 70 to 80.
  await expect(rows.first()).toContainText(/1\..*70-80 godina/)
  // Looks for rows outside the group, so a single wrong one fails the test.
  await expect(rows.filter({ hasNotText: '70-80 godina' })).toHaveCount(0)
  await page.getByRole('button', { name: 'Pojedinci' }).click()
  await expect(page.getByRole('link', { name: 'Izradi novi teniski par' })).toBeVisible()
  await expect(page.getByText('Moja pozicija')).toHaveCount(0)
})

test('a player’s wins are the same in their profile, statistics and results', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/26')
  await expect(page.getByText('Pobjeda: 25')).toBeVisible()
  await page.getByRole('link', { name: 'Više statistike' }).click()
  await expect(page.getByText('Ukupno mečeva: 40')).toBeVisible()
  await expect(page.getByRole('img', { name: /^Pobjeda: \d+, Poraza: \d+$/ })).toBeVisible()
  await expect(page.getByText('Pobjeda: 25')).toBeVisible()
  await page.getByRole('link', { name: 'Više rezultata' }).click()
  await expect(page).toHaveURL(/\/team\/26\/results$/)
  // 40 matches are 25 wins and 15 losses, in line with the two pages before.
  await expect(page.getByText(/Ukupno mečeva:\s*40\s*25\s*15/)).toBeVisible()
})

test('a player’s profile lists their tournaments', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/6')
  await expect(page.getByRole('link', { name: /Kup grada \(250\)\s*Polufinale\s*\+90/ })).toHaveAttribute('href', /^\/cup\/\d+$/)
  await expect(page.getByText('Odigranih turnira: 2')).toBeVisible()
})

test('a member rates another player’s style, and that player’s profile shows it', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/12')
  await page.getByRole('link', { name: 'Prvi profiliraj igrača' }).click()
  await page.getByLabel('Servis').fill('80')
  await page.getByRole('button', { name: 'Profiliraj' }).click()
  // The parameter makes the profile page open at the ratings, which the check of the viewport
  // below confirms.
  await expect(page).toHaveURL(/\/player\/12\?profile=true$/)
  const profile = page.locator('#profile')
  await expect(profile).toBeInViewport()
  await expect(profile).toContainText(/Servis\s*80\s*Forhand\s*44/)
  await expect(profile.getByRole('link', { name: 'Profiliraj ponovno' })).toBeVisible()
})

test('a member who has selected one of a player’s ratings still sees it after six minutes away, next to a new rating', async ({ page }) => {
  await signIn(page, 'member@example.com')
  // Has to come before the page is opened, so that the page's timers run on the clock that the
  // test controls.
  await page.clock.install()
  await page.goto('/player/28')
  const profile = page.locator('#profile')
  await profile.getByRole('button', { name: 'Igrači koji su profilirali' }).click()
  const rating = profile.locator('.line', { hasText: 'Hrvoje Aichinger' }).getByRole('button')
  await rating.click()
  const data = { play: { type: 50, speed: 50 }, strokes: [50, 50, 50, 50, 50, 50] }
  // Sent past the page, which therefore doesn't know of the new rating yet.
  await (await apiClient(page))('POST', 'play_style', { player: { id: 28 }, data })
  // Six minutes pass at once, and timers that are due fire.
  await page.clock.fastForward('06:00')
  await expect(profile.locator('.line', { hasText: 'Lidija Kranjčec' })).toBeVisible()
  // The refreshed list must not drop the selection made before.
  await expect(rating).toHaveAttribute('aria-pressed', 'true')
})
