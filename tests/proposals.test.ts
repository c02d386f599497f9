/*
 * Covers court times proposed in a conversation, and the conversation itself, with two browser
 * sessions open at once. The first test collects times through proposeTerm, sends them, and hands
 * the address of the new conversation to a second user, who books one. The second test pages
 * through old messages and then sends one from a second window of the same member. Locators are
 * looked up again at each use, so they follow the page as it changes.
 */
import type { Page } from '@playwright/test'
import { apiClient, expect, openAs, signIn, test } from './app'

const dialog = (page: Page) => page.getByRole('dialog')

/** Proposes free slots of a court on the shown day, given by their index. */
async function proposeTerm(page: Page, court: string, ...slots: number[]) {
  await page.locator('section', { hasText: court }).getByRole('button', { name: 'Predloži termine' }).click()
  // Matches the attribute whatever its value, so a pressed slot stays in the list and the indexes
  // don't shift between clicks.
  const free = dialog(page).last().locator('button[aria-pressed]')
  for (const slot of slots) await free.nth(slot).click()
  await dialog(page).getByRole('button', { name: 'Dodaj termin' }).click()
}

test('a member proposes three court times, another member books one, and it cannot be booked again', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/terms')
  await page.getByRole('button', { name: 'Sljedeći dan' }).click()
  // Slots 1 and 0 are neighbours and become one time. The four slots picked in the three calls
  // therefore count as 1 + 1 + 1 = 3 times below.
  await proposeTerm(page, 'Teren 1', 1, 0)
  await proposeTerm(page, 'Teren 3', 2)
  await page.getByRole('button', { name: 'Sljedeći dan' }).click()
  await proposeTerm(page, 'Teren 1', 0)
  await expect(page.getByText('Termina: 3')).toBeVisible()
  await page.getByRole('button', { name: 'Dalje' }).click()
  const chosen = page.locator('main strong')
  await expect(chosen).toHaveCount(3)
  const hours = await chosen.allInnerTexts()
  await page.getByRole('button', { name: 'Pošalji' }).click()
  await dialog(page).getByRole('searchbox').fill('Ines Habulin')
  await dialog(page).getByRole('button', { name: 'Ines Habulin' }).click()
  await expect(page).toHaveURL(/\/messages\/\d+$/)

  const other = await openAs(browser, baseURL, 'organiser@example.com', page.url())
  const terms = other.getByRole('button', { name: /Teren/ })
  await expect(terms).toHaveCount(3)
  // The hours read before sending must arrive in the same order, not just in the same number.
  expect(await other.locator('button strong').allInnerTexts()).toEqual(hours)
  // Two quick clicks must still end in one successful booking and a disabled button.
  await terms.first().dblclick()
  await expect(other.getByText('Uspješno ste rezervirali teren')).toBeVisible()
  await expect(terms.first()).toBeDisabled()

  // A click waits until its button is enabled, so the next step relies on the reload making the
  // booked time clickable again. The refusal then comes from trying to book it, and the button is
  // disabled once more.
  await other.reload()
  await terms.first().click()
  await expect(other.getByText('Odabrani termin nije više moguće rezervirati')).toBeVisible()
  await expect(terms.first()).toBeDisabled()
  await expect(terms.nth(1)).toBeEnabled()
})

test('a member loads older messages of a conversation, and a new one appears in every window', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  const { data: [thread] } = await (await apiClient(page, 'member@example.com'))('GET', 'thread?filter[players_exact]=6,28')
  const address = `/messages/${thread.id}`
  await page.goto(address)
  await expect(page.getByText('Termine predlaže: Marko Lisičar')).toBeInViewport()
  const messages = page.locator('main ol > li')
  await expect(messages).toHaveCount(20)
  await page.getByRole('button', { name: 'Učitaj starije poruke' }).click()
  await expect(messages).toHaveCount(40)
  // Two pages of 20 make up the whole conversation, so nothing older is left to load.
  await expect(page.getByRole('button', { name: 'Učitaj starije poruke' })).toBeHidden()

  const second = await openAs(browser, baseURL, 'member@example.com', address)
  await second.getByPlaceholder('Upiši poruku').fill('Vidimo se u šest')
  await second.keyboard.press('Enter')
  // A count of one checks two things: the first window gets the message without a reload, and the
  // sending window doesn't show it twice.
  for (const window of [page, second]) await expect(window.getByText('Vidimo se u šest')).toHaveCount(1)
  await expect(second.getByPlaceholder('Upiši poruku')).toHaveValue('')
})
