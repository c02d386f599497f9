/*
 * Walks through the menu, the language, the picture of a page and the choice of a club, each as a
 * user whose rights fit the task. The locators are evaluated anew at each use, so the same
 * variable can stand for the menu before and after a change of page. The numbers and names
 * expected here come from the seed data.
 */
import { expect, signIn, test } from './app'

test('a member sees their bookings, notifications and balance in the menu, changes the language and signs out', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await page.getByRole('button', { name: /Marko.*5 Obavijesti/ }).click()
  const menu = page.getByRole('dialog')
  await expect(menu.getByText('45,00 €')).toBeVisible()
  await expect(menu.getByRole('link', { name: 'Moje rezervacije 25' })).toBeVisible()
  await expect(menu.getByRole('link', { name: 'Obavijesti 5' })).toBeVisible()
  await expect(menu.getByRole('link', { name: 'Administracija' })).toBeHidden()
  await page.keyboard.press('Escape')
  await expect(menu).toBeHidden()

  await page.goto('/info')
  await page.getByRole('button', { name: 'Izbornik' }).click()
  await menu.getByRole('button', { name: 'Promijeni jezik' }).click()
  // The list of languages opens as a second dialog above the menu. The plain locator would match
  // both and fail, so last() picks the upper one. Capital letters show that the search ignores
  // case.
  await menu.last().getByRole('searchbox').fill('ENGL')
  await menu.last().getByRole('link', { name: 'English' }).click()
  await expect(page).toHaveURL('/en/info')
  await expect(page.getByRole('heading', { name: 'About Velmora' })).toBeVisible()
  await expect(menu).toHaveCount(0)

  await page.getByRole('button', { name: /Marko/ }).click()
  await menu.getByRole('button', { name: 'Sign Out' }).click()
  await expect(page).toHaveURL('/en/login')
  // The device keeps the language after signing out.
  await page.goto('/player')
  // The address had no language and needs a signed-in user, so this redirect shows both the stored
  // language and the sign-out.
  await expect(page).toHaveURL('/en/login')
})

test('an administrator finds the administration in the menu, and replaces the picture of a page', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/')
  await page.getByRole('button', { name: /Lidija/ }).click()
  await expect(page.getByRole('dialog').getByRole('link', { name: 'Administration' })).toBeVisible()
  await page.keyboard.press('Escape')

  const picture = page.locator('.hero-picture')
  await expect(picture).toHaveAttribute('src', '/club-brand-image.jpg')
  await page.locator('#fileInput').setInputFiles('public/cup.jpg')
  await page.getByRole('button', { name: 'Save Image' }).click()
  await expect(page.getByText('You have successfully uploaded a photo')).toBeVisible()
  await expect(picture).not.toHaveAttribute('src', '/club-brand-image.jpg')
  // After reloading, the picture must come from the server, not from a preview of the chosen file.
  await page.reload()
  await expect(picture).not.toHaveAttribute('src', '/club-brand-image.jpg')
})

test.describe('near Varaždin', () => {
  // The permission is granted beforehand, as nobody could answer the browser's question during the
  // test.
  test.use({ geolocation: { latitude: 46.3, longitude: 16.3 }, permissions: ['geolocation'] })

  test('an operator sees the nearest club first, and opens another one', async ({ page, baseURL }) => {
    await signIn(page, 'operator@example.com')
    await page.goto('/')
    await page.getByRole('button', { name: 'Odaberi klub' }).click()
    const clubs = page.getByRole('dialog').locator('.line')
    await expect(clubs.first()).toHaveText(/Varaždin/)
    await page.getByPlaceholder('Pronađi klub...').fill('drava')
    // The array demands exactly one match, which the click below relies on.
    await expect(clubs).toHaveText(['Drava Open'])
    await clubs.click()
    // A club has its own subdomain, so localhost becomes drava.localhost while the protocol and
    // port stay.
    await expect(page).toHaveURL(new RegExp(`^${baseURL!.replace('localhost', 'drava.localhost')}`))
  })
})
