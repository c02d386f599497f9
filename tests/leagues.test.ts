import type { Page } from '@playwright/test'
import { expect, openAs, signIn, test } from './app'

const day = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10)
const next = (page: Page) => page.getByRole('button', { name: /^(Dalje|Sljedeći korak)$/ }).click()

/** The administrator reads English until he chooses otherwise. */
async function signInAdmin(page: Page) {
  await signIn(page, 'admin@example.com')
  const token = (await page.context().cookies()).find(({ name }) => name === 'auth._token.password_grant')!.value
  await page.request.post('/v2/me/set-locale', { data: { locale: 'hr' }, headers: { Authorization: decodeURIComponent(token) } })
}

test('a league goes from its wizard to its next cycle', async ({ page, browser, baseURL }) => {
  test.slow()
  await signInAdmin(page)
  await page.goto('/liga')
  await page.getByRole('link', { name: 'Nova liga' }).click()
  await page.getByRole('link', { name: /Liga — piramida/ }).click()

  await expect(page.getByRole('button', { name: 'Dalje' })).toBeDisabled()
  await page.getByLabel('Naziv lige').fill('Proljetna piramida')
  await next(page)
  await page.getByRole('button', { name: 'Otvorene prijave' }).click()
  await page.getByLabel('Rok za završetak prijava').fill(day(4))
  await page.getByLabel('Rok za završetak lige').fill(day(60))
  await next(page)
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
  for (let step = 0; step < 3; step++) await next(page)
  await page.getByRole('button', { name: 'Broj bodova za pobjedu +' }).click()
  await next(page)
  await next(page)
  await page.getByRole('button', { name: 'Spremi ligu' }).click()
  await expect(page.getByText('Uspješno ste spremili novu ligu')).toBeVisible()
  await page.getByLabel('Unesi dokument').setInputFiles({ name: 'pravila.txt', mimeType: 'text/plain', buffer: Buffer.from('Fair play') })
  await page.getByRole('button', { name: 'Spremi dokument' }).click()
  await expect(page.getByText('pravila.txt')).toBeVisible()
  await next(page)

  await page.getByRole('button', { name: 'Limit: 4 igrača' }).click()
  await page.getByRole('button', { name: 'Objavi ligu' }).click()
  await page.getByRole('link', { name: /Proljetna piramida/ }).click()
  await expect(page).toHaveURL(/open-onboarding$/)
  const registration = page.url()

  // Four get in by themselves, the fifth comes too late.
  for (const email of ['member', 'organiser', 'trainer', 'cashier']) {
    const player = await openAs(browser, baseURL, `${email}@example.com`, registration)
    await player.getByRole('button', { name: 'Prijavi interes' }).click()
    await expect(player.getByText('Prijavljeni ste u ligu')).toBeVisible()
    await player.context().close()
  }
  const late = await openAs(browser, baseURL, 'player24@example.com', registration)
  await expect(late.getByText('Prijave u ligu su završene')).toBeVisible()
  await late.context().close()

  await page.reload()
  await page.getByRole('button', { name: 'Završi prijave' }).click()
  await page.getByRole('button', { name: 'Po jačini' }).click()
  const group = (name: string) => page.locator('.group', { has: page.getByRole('heading', { name }) })
  await expect(group('Grupa 2').getByRole('button', { name: /^Ukloni/ })).toHaveCount(2)

  // One player moves by hand, and the groups change places.
  await group('Grupa 2').getByRole('button', { name: /^Ukloni/ }).first().click()
  await expect(page.getByText('Ligu možete pokrenuti nakon')).toBeVisible()
  await group('Grupa 2').getByRole('button', { name: /Dodaj igrača/ }).click()
  await page.getByRole('dialog').locator('button.line').click()
  await group('Grupa 2').getByRole('button', { name: 'Premjesti grupu Grupa 2' }).press('ArrowUp')
  await expect(page.getByText('Redoslijed je spremljen')).toBeVisible()
  await expect(page.locator('.group h3').first()).toHaveText('Grupa 2')

  await page.getByRole('button', { name: 'Započni ligu' }).click()
  await expect(page.getByText('0/2')).toBeVisible()
  await group('Grupa 1').getByRole('button', { name: 'Prikaži mečeve' }).click()
  await group('Grupa 1').getByRole('button', { name: 'Opcije meča' }).click()
  await page.getByRole('dialog').getByRole('button', { name: /^Predaja:/ }).first().click()
  await page.getByRole('dialog').getByRole('button', { name: 'Potvrdi' }).click()
  await expect(group('Grupa 1').getByText(/^Predaja: /)).toBeVisible()

  await page.getByRole('button', { name: 'Zaključi ligu' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Da' }).click()
  await page.getByRole('button', { name: 'Novi ciklus' }).click()
  await page.getByRole('button', { name: 'Aktiviraj novi ciklus' }).click()
  await expect(page).toHaveURL(/cycle_create$/)
  await page.getByRole('button', { name: 'Prema rezultatu' }).click()
  await expect(page.getByText('Raspodijelili ste igrače prema rezultatima prošlog ciklusa')).toBeVisible()
  await page.getByRole('button', { name: 'Pokreni novi ciklus' }).click()
  await page.getByRole('button', { name: 'Prethodni ciklus' }).click()
  await expect(page.getByText('Liga je završena')).toBeVisible()
})
