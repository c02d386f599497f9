/*
 * Follows a pair from its creation to its deletion, and then views one as somebody who doesn't
 * belong to it. The total above the list serves as the measure: it starts at 25, rises to 26 and
 * must return to 25.
 */
import { expect, signIn, test } from './app'

test('a member creates a pair, opens its page and deletes it', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/doubles')
  await expect(page.getByText('Ukupno parova: 25')).toBeVisible()
  await page.getByRole('link', { name: 'Izradi novi par' }).click()
  const save = page.getByRole('button', { name: 'Spremi novi par' })
  await save.click()
  await expect(page.getByText('Popunite tim igračima')).toBeVisible()

  // Works while exactly one place is free, because two buttons of this name would make the locator
  // ambiguous.
  const choose = async (name: string) => {
    await page.getByRole('button', { name: 'Dodaj igrača' }).click()
    await page.getByRole('dialog').getByRole('searchbox').fill(name)
    await page.getByRole('dialog').getByRole('button', { name }).click()
  }
  // The signed-in member already holds the first place, so choosing them again gives the same
  // player twice.
  await choose('Marko Lisičar')
  await save.click()
  await expect(page.getByText('Isti igrač ne može biti oba člana para')).toBeVisible()
  // Frees the second place, which brings back the button that choose() needs.
  await page.getByRole('button', { name: 'Ukloni' }).click()
  await choose('Ines Habulin')
  await save.click()
  await expect(page).toHaveURL('/doubles')
  await expect(page.getByText('Ukupno parova: 26')).toBeVisible()

  await page.getByRole('tab', { name: 'Moji parovi' }).click()
  await page.getByRole('link', { name: 'Lisičar / Habulin' }).click()
  await expect(page.getByText('Za prikaz popisa rezultata')).toBeVisible()
  await page.getByRole('link', { name: 'Uredi par' }).click()
  await page.getByRole('button', { name: 'Obriši par' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Da' }).click()
  await expect(page.getByText('Ukupno parova: 25')).toBeVisible()
})

test('a member sees the results of another pair and writes to both players, but cannot edit the pair', async ({ page }) => {
  await signIn(page, 'organiser@example.com')
  await page.goto('/doubles/100001')
  await expect(page.getByRole('heading', { name: 'Lisičar / Valentić' })).toBeVisible()
  // An absent link would also be reported while the page loads, hence the heading is awaited
  // first.
  await expect(page.getByRole('link', { name: 'Uredi par' })).toHaveCount(0)
  await expect(page.getByRole('article')).toHaveCount(3)
  await page.getByRole('link', { name: 'Svi rezultati' }).click()
  // Counting starts at 0, so this is a fifth result, beyond the three on the pair's page.
  await expect(page.getByRole('article').nth(4)).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: 'Pošalji grupnu poruku' }).click()
  await expect(page).toHaveURL(/\/messages\/\d+$/)

  // Hiding the link is not enough, as the address can also be typed in.
  await page.goto('/doubles/100001/edit')
  await expect(page.getByText('Pokušali ste pristupiti sadržaju')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Obriši par' })).toHaveCount(0)
})
