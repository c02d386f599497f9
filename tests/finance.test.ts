/*
 * Checks money in the browser: a member's wallet, the administrator's list of payments, the forms
 * for recording and correcting them, and messages to debtors. The tests sign in, act through the
 * page and read the resulting amounts, which are tied to the data the back end starts with. Routes
 * on /v2 addresses make saving or sending fail at a chosen moment, and counters in those handlers
 * prove that nothing is sent twice.
 */
import { expect, signIn, test } from './app'

test('an administrator sees a member’s transactions page by page and adds funds', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/player/6/payments')
  const rows = page.getByRole('main').locator('a.line')
  await expect(rows).toHaveCount(20)
  // Bringing the last row into view loads the next 20, which makes 40.
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(40)

  await page.getByRole('button', { name: 'Add funds' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Add funds').fill('12,50')
  await dialog.getByLabel('Note').fill('Ljetna uplata')
  await dialog.getByRole('button', { name: 'Save' }).click()
  // The wallet held 45,00 €, so adding 12,50 gives 57,50.
  await expect(page.getByText('57,50 €')).toBeVisible()
  await expect(page.getByText('Total transactions: 41')).toBeVisible()

  await rows.filter({ hasText: 'Ljetna uplata' }).click()
  // The s flag lets the dot match line breaks between the parts of the article.
  await expect(page.getByRole('article')).toHaveText(/Deposit:\s*Marko Lisičar.*12,50\s€\s*Ljetna uplata\s*Deposit made by:\s*Lidija Kranjčec/s)
})

test('an administrator keeps the typed amount when saving fails, and saves a payment once when the response is lost', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/payments/new')
  await page.getByPlaceholder('Search players').fill('marko lis')
  await page.locator('label', { hasText: 'Marko Lisičar' }).click()
  await page.getByRole('button', { name: 'Next' }).click()
  const amount = page.getByLabel('Enter the payment amount')
  const save = page.getByRole('button', { name: 'Save' })
  await expect(save).toBeDisabled()
  // Typed with a decimal point, while the deposit above uses a comma.
  await amount.fill('31.5')

  const fees = /\/v2\/club\/1\/payment$/
  // Answers without contacting the back end, so nothing is saved by the failed attempt. The field
  // must keep the text exactly as typed.
  await page.route(fees, route => route.fulfill({ status: 500 }))
  await save.click()
  await expect(page.getByText('An error occurred. Please try again.')).toBeVisible()
  await expect(amount).toHaveValue('31.5')

  await page.unroute(fees)
  let sent = 0
  await page.route(fees, async route => {
    // Counts requests to this address whatever their method. The back end handles the first one
    // although its answer is lost, so a second would record the payment twice.
    sent++
    await route.fetch()
    await route.abort()
  })
  await save.click()
  await expect(page.getByText('You have successfully saved the payment')).toBeVisible()
  await expect(page).toHaveURL('/en/admin/payments')
  expect(sent).toBe(1)
})

test('an administrator corrects and deletes a recorded payment', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/payments/1/edit')
  const main = page.getByRole('main')
  await expect(main).toContainText(/Paid by:\s*Marko Lisičar\s*Received by\s*Lidija Kranjčec/)
  const save = page.getByRole('button', { name: 'Save' })
  await page.getByRole('button', { name: 'Remove' }).click()
  // With its item removed the payment is empty and can't be saved until another one is chosen.
  await expect(save).toBeDisabled()
  await main.getByRole('button', { name: 'Ljetni kamp' }).click()
  await save.click()
  await expect(page).toHaveURL('/en/admin/payments')

  await page.goBack()
  await expect(main.locator('.card', { hasText: 'Ljetni kamp' })).toContainText('90,00 €')
  await page.getByRole('button', { name: 'Delete payment' }).click()
  await expect(page.getByText('You have successfully deleted the payment')).toBeVisible()
  // Opens the address of the deleted payment again, which must show that there is no data and
  // offer no way to save.
  await page.goto('/en/admin/payments/1/edit')
  await expect(main.getByText('No data')).toBeVisible()
  await expect(save).toHaveCount(0)
})

test('an administrator writes to all debtors, and each gets the message once in a separate conversation', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/payments')
  await page.getByRole('tab', { name: 'Users' }).click()
  await page.getByRole('button', { name: 'Show only debtors' }).click()
  // The list shows 20 debtors at first, yet the dialog below counts 25, so the message also goes
  // to those not loaded.
  await expect(page.getByRole('checkbox')).toHaveCount(20)

  const recipients: number[][] = []
  let failedId = 0
  await page.route('**/v2/thread', route => {
    const { players } = route.request().postDataJSON() as { players: { id: number }[] }
    // Lets three messages through and fails the fourth. Setting failedId makes this happen once,
    // and the failed recipient isn't recorded, so 25 − 1 = 24 remain.
    if (recipients.length === 3 && !failedId) {
      failedId = players[0]!.id
      return route.fulfill({ status: 503 })
    }
    recipients.push(players.map(({ id }) => id))
    return route.continue()
  })
  await page.getByRole('button', { name: 'Send a message to all debtors' }).click()
  await expect(page.getByRole('dialog')).toContainText('Members who will get the message: 25')
  // Nothing may be sent before the administrator confirms.
  expect(recipients).toHaveLength(0)
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click()
  const retry = page.getByRole('button', { name: 'Only to selected debtors (1)' })
  await expect(retry).toBeEnabled()
  expect(recipients).toHaveLength(24)

  await retry.click()
  await expect(page).toHaveURL(/\/en\/messages\/\d+$/)
  // The retry goes to the one recipient who was missed, which brings the total to 24 + 1 = 25.
  expect(recipients.at(-1)).toEqual([failedId])
  expect(recipients.every(players => players.length === 1)).toBe(true)
  expect(new Set(recipients.flat()).size).toBe(25)
})

test('an administrator selects a period, and its total is not shown as the balance', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/payments')
  const total = page.locator('.card', { has: page.locator('.sum') })
  await expect(total).toContainText('Advance payment account balance:')
  await page.getByRole('button', { name: 'Today' }).click()
  // With a period selected, the sum covers that period alone, so its label has to change.
  await expect(total).toContainText('In total:')
  await page.getByRole('button', { name: 'Payments', exact: true }).click()
  await expect(total).toContainText('Total payments')
})

test('a member sees only their own wallet, and cannot change it', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/6/payments')
  await expect(page.getByText('45,00 €')).toBeVisible()
  await expect(page.getByRole('button', { name: /Uplata|Plaćanje/ })).toHaveCount(0)
  for (const path of ['/player/12/payments', '/admin/payments', '/admin/payments/new', '/admin/payments/1/edit', '/notification/message']) {
    await page.goto(path)
    await expect(page.getByText('Pokušali ste pristupiti sadržaju kojem nemate pristup')).toBeVisible()
    // Checked after the message has appeared, since a page still loading would have no amounts
    // either.
    await expect(page.getByText('€')).toHaveCount(0)
  }
})
