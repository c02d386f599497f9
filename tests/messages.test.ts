import type { Page } from '@playwright/test'
import { expect, hold, openAs, signIn, test } from './app'

const main = (page: Page) => page.getByRole('main')
const unread = (page: Page) => page.getByRole('navigation').first().locator('.count')

test('a proposal is found among the notifications and the conversations, and answered live', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await main(page).getByRole('button', { name: /Predlaže termine/ }).click()
  await expect(page).toHaveURL(/\/messages\/\d+$/)
  await expect(page.getByText('Termine predlaže: Dražen Turković')).toBeVisible()
  const address = page.url()
  await page.goto('/messages')
  await main(page).getByRole('link', { name: /Dražen Turković.*Predloženi termini/ }).click()
  await expect(page).toHaveURL(address)

  const other = await openAs(browser, baseURL, 'player28@example.com', address)
  await expect(other.getByText('Termine predlaže: Marko Lisičar')).toBeVisible()
  await page.getByPlaceholder('Upiši poruku').fill('Može u četvrtak')
  const answer = await hold(page, '**/message')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  // Chosen while that is still on its way.
  await page.locator('input[type=file]').setInputFiles('public/hero_court.jpg')
  await expect(page.getByPlaceholder('Dodaj opis')).toBeVisible()
  answer()
  await expect(other.getByText('Može u četvrtak')).toBeInViewport()

  await expect(page.getByPlaceholder('Dodaj opis')).toHaveValue('')
  await page.getByPlaceholder('Dodaj opis').fill('Tu igramo')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  const shown = other.getByRole('listitem').filter({ hasText: 'Tu igramo' })
  await expect(shown).toBeInViewport()
  await expect.poll(() => shown.getByRole('img', { name: 'Slika' }).evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBeGreaterThan(0)
  await expect(page.getByPlaceholder('Upiši poruku')).toHaveValue('')
})

test('all notifications are marked read, bookings too, and the top bar counts none', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/notification')
  await expect(unread(page)).toContainText('5')
  const highlighted = main(page).getByRole('button', { name: 'Nepročitano' })
  await expect(highlighted).toHaveCount(4)
  await page.getByRole('tab', { name: 'Rezervacije' }).click()
  await expect(highlighted).toHaveCount(1)
  await expect(main(page).getByRole('button', { name: /Rezerviran je teren/ })).toHaveCount(10)

  await page.getByRole('button', { name: 'Označi sve pročitanim' }).click()
  await expect(page.getByText('Sve su obavijesti označene pročitanima')).toBeVisible()
  await expect(unread(page)).toBeHidden()
  await expect(highlighted).toHaveCount(0)
  await page.getByRole('tab', { name: 'Sve' }).click()
  await expect(main(page).getByRole('button', { name: /Krov nad terenom/ })).toBeVisible()
  await expect(highlighted).toHaveCount(0)
})

test('who has notifications of bookings only sees and clears them', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.route(/v2\/notification\?.*filter\[-type\]/, route => route.fulfill({ json: { data: [], meta: { total: 0, last_page: 1 } } }))
  await page.goto('/notification')
  await expect(main(page).getByRole('button', { name: /Rezerviran je teren/ }).first()).toBeVisible()
  await page.getByRole('button', { name: 'Označi sve pročitanim' }).click()
  await expect(unread(page)).toBeHidden()
})

test('a notification leads to its page, outside, or nowhere', async ({ page, context }) => {
  await context.route('https://www.example.com/**', route => route.fulfill({ body: 'Večera' }))
  await signIn(page, 'member@example.com')
  await page.goto('/notification')
  const [outside] = await Promise.all([page.waitForEvent('popup'), main(page).getByRole('button', { name: /Klupska večera/ }).click()])
  await expect(outside).toHaveURL('https://www.example.com/vecera')
  await main(page).getByRole('button', { name: /Zbog kiše/ }).click()
  await expect(page).toHaveURL('/notification#')
  await main(page).getByRole('button', { name: /Dodan si u rezervaciju/ }).click()
  await expect(page).toHaveURL('/reservation')
})

test('a kind of notification stays off, and a refused change is taken back', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/notification/edit')
  const messages = page.getByRole('checkbox', { name: 'Nove poruke' })
  await expect(page.getByRole('checkbox')).toHaveCount(6)
  await page.getByText('Nove poruke').click()
  await expect(messages).not.toBeChecked()
  await page.reload()
  await expect(messages).not.toBeChecked()

  await page.route('**/v2/notifications', route => route.abort())
  await page.getByText('Nove poruke').click()
  await expect(page.getByText('Došlo je do greške, pokušajte ponovno')).toBeVisible()
  await expect(messages).not.toBeChecked()
})

test('an administrator writes to the members a filter selects, in a conversation and as a notification', async ({ page, browser, baseURL }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/messages/new')
  await page.getByRole('button', { name: 'User groups' }).click()
  await page.getByRole('button', { name: 'Applicant', exact: true }).click()
  await expect(page.getByText('Users to whom the message is sent (2)')).toBeVisible()
  await page.getByLabel('Write the name of the group').fill('Welcome')
  await page.getByLabel('Write the text of the message').fill('The gate is open on Saturday')
  await page.getByRole('button', { name: 'Send' }).click()
  await expect(page).toHaveURL(/\/en\/messages\/\d+$/)
  await expect(page.getByText('The gate is open on Saturday')).toBeVisible()

  await page.goto('/en/notification')
  await page.getByRole('link', { name: 'Send a notification' }).click()
  await page.getByRole('button', { name: 'Member', exact: true }).click()
  await page.getByRole('button', { name: 'Premium' }).click()
  await expect(page.getByText('Users to whom the message is sent (12)')).toBeVisible()
  await page.getByRole('button', { name: 'Godišnja' }).click()
  await expect(page.getByText('Users to whom the message is sent (30)')).toBeVisible()
  await page.getByLabel('Write the text of the message').fill('Court 2 is closed')
  await page.getByRole('button', { name: 'Send' }).click()
  await expect(page.getByText('The notification was successfully sent')).toBeVisible()
  await expect(page.getByLabel('Write the text of the message')).toHaveValue('')

  const member = await openAs(browser, baseURL, 'member@example.com', '/')
  await expect(main(member).getByRole('button', { name: /Court 2 is closed/ })).toBeVisible()
})

test('a message whose answer gets lost goes out once; the same words again are another one', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/messages')
  await main(page).getByRole('link', { name: /Ines Habulin/ }).last().click()
  const text = page.getByPlaceholder('Upiši poruku')
  const bubbles = page.getByRole('listitem').filter({ hasText: 'Može' })
  const write = async () => {
    await text.fill('Može')
    await page.getByRole('button', { name: 'Pošalji' }).click()
  }
  await write()
  await expect(bubbles).toHaveCount(1)
  await expect(text).toHaveValue('')

  const messages = /\/v2\/thread\/\d+\/message$/
  await page.route(messages, route => route.abort())
  await write()
  await expect(page.getByText('Došlo je do greške, pokušajte ponovno')).toBeVisible()
  await expect(text).toHaveValue('Može')
  await page.unroute(messages)
  await page.route(messages, async route => {
    await route.fetch()
    await route.abort()
  })
  await page.getByRole('button', { name: 'Pošalji' }).click()
  await expect(text).toHaveValue('')
  await expect(bubbles).toHaveCount(2)
})
