/*
 * Plays through the work of a club's administrator and of an operator in a browser: courts and
 * prices, memberships, members, club data, reports and a new club. Changes are made through the
 * forms and then looked for where they matter, such as after a reload or in a second session that
 * `openAs` opens for another account. Addresses under /en show English texts and the others
 * Croatian ones, so an address and the names searched on its page must be changed together.
 */
import type { Page } from '@playwright/test'
import { expect, openAs, signIn, test } from './app'

/**
 * A name given as text also matches as part of a longer one, so without `exact` a button such as
 * "Next day" would fit too.
 */
const next = { name: 'Next', exact: true }

/**
 * Presses a button of the open dialog and waits until the dialog is gone, so that the next step
 * acts on the page beneath it.
 */
async function answer(page: Page, name: string | RegExp) {
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name }).click()
  await expect(dialog).toBeHidden()
}
/**
 * Declines the question. The pattern demands the whole name, because 'No' as plain text would also
 * fit names that merely contain it.
 */
const stay = (page: Page) => answer(page, /^No$/)

test('a new court with its prices is there for members at once', async ({ page, browser, baseURL }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/courts')
  await page.getByRole('link', { name: 'Add a new court' }).click()
  const foot = page.locator('.page-foot')
  await expect(foot.getByRole('button', next)).toBeDisabled()
  await page.getByRole('textbox', { name: 'Name of the court' }).fill('Teren uz terasu')
  await foot.getByRole('button', next).click()
  // The step after the name is passed without an answer.
  await foot.getByRole('button', next).click()
  // One answer for each step, so the list must keep the order in which the form asks.
  for (const answer of ['Outdoor', 'Has', 'No', 'Clay', 'For a full hour']) {
    await page.getByRole('button', { name: answer, exact: true }).click()
    await foot.getByRole('button', next).click()
  }

  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await page.getByRole('button', { name: 'Select all days' }).click()
  await foot.getByRole('button', next).click()
  // The first and the last hour mark the whole range between them: these two clicks give the rule
  // from 8:00 to 22:00 that is expected below.
  await page.getByRole('button', { name: '8:00 - 9:00 h', exact: true }).click()
  await page.getByRole('button', { name: '21:00 - 22:00 h' }).click()
  await foot.getByRole('button', next).click()
  await page.getByRole('main').getByRole('textbox').fill('17')
  await foot.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: 'Every day from 8:00 to 22:00 h: 17,00 € for an hour' })).toBeVisible()
  await foot.getByRole('button', { name: 'Save the court' }).click()
  // The form is left once the court is stored. Waiting for that keeps the member from looking too
  // early.
  await expect(page).toHaveURL('/en/admin/courts')

  const member = await openAs(browser, baseURL, 'trainer@example.com', '/courts')
  await member.getByRole('button', { name: 'Sljedeći dan' }).click()
  await member.getByRole('listitem').filter({ hasText: 'Teren uz terasu' }).getByRole('button', { name: 'Rezerviraj' }).click()
  // The caret matters, since "18:00 - " also contains "8:00 - ". The price comes from the rule of
  // 17,00 € for an hour.
  await expect(member.getByRole('dialog').getByRole('button', { name: /^8:00 - / })).toContainText('17 €')
})

test('a price is stored and another court copied while the settings are still being changed, and a rule goes only after a question', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/courts/4/edit')
  // This name stays unsaved until the end, to show that neither storing a price nor copying a
  // court discards it.
  await page.getByLabel('Name of the court').fill('Centralni')
  await page.getByRole('button', { name: 'Opening hours and prices' }).click()
  await page.getByRole('button', { name: 'Enter the prices: Premium' }).click()
  await page.getByRole('button', { name: 'Sunday' }).click()
  await page.getByRole('button', next).click()
  await page.getByRole('button', { name: '8:00 - 9:00 h', exact: true }).click()
  await page.getByRole('button', next).click()
  await page.getByRole('main').getByRole('textbox').fill('3')
  // Needs `exact`, because "Save changes" contains this name as well.
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  const rule = page.getByRole('listitem').filter({ hasText: 'Sun from 8:00 to 9:00 h: 3,00 € for an hour' })
  await expect(rule).toBeVisible()

  // The rule's button asks first. After a no, the rule must still be there.
  await rule.getByRole('button').click()
  await stay(page)
  await expect(rule).toBeVisible()

  await page.getByRole('button', { name: 'Copy from another court' }).click()
  // The copied settings replace the prices, so the rule for Sunday disappears, and bring the
  // surface Carpet with them. The name remains this court's own.
  await answer(page, 'Teren 3')
  await expect(rule).toBeHidden()
  await page.getByRole('button', { name: 'Basic information' }).click()
  await expect(page.getByLabel('Name of the court')).toHaveValue('Centralni')
  await expect(page.getByRole('button', { name: 'Carpet' })).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('button', { name: 'Save changes' }).click()
  // The button disappears when the changes are stored; a reload before that could interrupt the
  // request.
  await expect(page.getByRole('button', { name: 'Save changes' })).toBeHidden()
  await page.reload()
  await expect(page.getByRole('button', { name: 'Carpet' })).toHaveAttribute('aria-pressed', 'true')
})

test('the booking dialog follows a new membership with a discount once it is the basic one', async ({ page, browser, baseURL }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/membership/new')
  const foot = page.locator('.page-foot')
  await page.getByRole('textbox').fill('Studentska')
  await foot.getByRole('button', next).click()
  await page.getByRole('button', { name: '14 Days' }).click()
  await foot.getByRole('button', next).click()
  await page.getByRole('button', { name: 'Not possible' }).click()
  await foot.getByRole('button', next).click()
  await foot.getByRole('button', next).click()
  await page.getByRole('button', { name: 'Enter the price' }).click()
  await page.getByRole('main').getByRole('textbox').fill('40')
  // The price is first entered, then made free, and then turned into a discount of 50, which the
  // booking at the end relies on.
  await page.getByRole('button', { name: 'Free', exact: true }).click()
  await page.getByRole('button', { name: 'Discount', exact: true }).click()
  await page.getByRole('main').getByRole('textbox').fill('50')
  await foot.getByRole('button', next).click()
  await foot.getByRole('button', next).click()
  await expect(page.getByRole('main')).toContainText('0,00 €')
  await foot.getByRole('button', { name: 'Save' }).click()

  const basic = page.getByRole('main').locator('[aria-haspopup]')
  const dialog = page.getByRole('dialog')
  // Chooses the new membership as the basic one. It is used twice, first for a request that fails
  // and then for one that succeeds.
  const makeBasic = async () => {
    await basic.click()
    await dialog.getByRole('button', { name: 'Studentska' }).click()
    await dialog.getByRole('button', { name: 'Confirm' }).click()
    await expect(dialog).toBeHidden()
  }
  // Fails one request and lets later ones through. After the failure the page must show the old
  // membership again, not the one just chosen.
  await page.route(/\/membership\/\d+$/, route => route.fulfill({ status: 500 }), { times: 1 })
  await makeBasic()
  await expect(page.getByText('An error occurred. Please try again.')).toBeVisible()
  await expect(basic).toHaveText(/Osnovna/)
  await makeBasic()
  await expect(basic).toHaveText(/Studentska/)

  const member = await openAs(browser, baseURL, 'trainer@example.com', '/courts')
  await member.getByRole('button', { name: 'Sljedeći dan' }).click()
  await member.getByRole('listitem').filter({ hasText: 'Teren 1' }).getByRole('button', { name: 'Rezerviraj' }).click()
  // The last free slot that shows a price; slots that can't be booked are disabled and left out.
  const slot = member.getByRole('dialog').getByRole('button', { name: /^\d+:00 - .*€/ }).and(member.locator(':enabled')).last()
  // Read before the click, while the slot shows its full price: "17 €" gives 17.
  const price = Number((await slot.innerText()).match(/(\d+) €/)![1])
  await slot.click()
  // Half the price, rounded to whole euros: 20 becomes "10,00 €", and 17 becomes 8.5 and then
  // "9,00 €".
  await expect(member.getByRole('dialog')).toContainText(`${Math.round(price / 2)},00 €`)
})

test('applicants are taken in together, and the list is saved as a spreadsheet', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/users')
  await page.getByRole('button', { name: 'Applicants' }).click()
  await expect(page.locator('tbody tr')).toHaveCount(2)
  await page.getByRole('checkbox', { name: 'Mark all' }).check()
  // The wait begins before the click, as a download that starts earlier would be missed. It is
  // awaited after the click.
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Save the list of members as Excel' }).click()
  expect((await download).suggestedFilename()).toBe('players.xlsx')
  // Comes after the spreadsheet, because confirming empties the selection.
  await page.getByRole('button', { name: 'Confirm new members' }).click()
  await expect(page.getByText('There are no selected members')).toBeVisible()
})

test('who blocks several people reads first how many, and a no blocks nobody', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/users')
  const people = page.locator('tbody tr')
  for (const name of ['Andrej Nemčić', 'Borna Tkalčec']) await page.getByRole('checkbox', { name }).check()
  // Without `exact`, names such as "Blocked" would match too.
  const block = page.getByRole('button', { name: 'Block', exact: true })
  await block.click()
  await expect(page.getByRole('dialog')).toContainText('Users selected: 2')
  await stay(page)
  // The selection outlasts the no, so the same button can be pressed again below without marking
  // anybody anew.
  await expect(people.filter({ hasText: 'Andrej Nemčić' })).toContainText('Member')

  await block.click()
  await page.getByRole('dialog').getByRole('button', { name: 'Yes', exact: true }).click()
  await expect(people.filter({ hasText: 'Andrej Nemčić' })).toContainText('Blocked')
  await expect(people.filter({ hasText: 'Borna Tkalčec' })).toContainText('Blocked')
})

test('the club’s data reach everybody, and what is unsaved isn’t left by mistake', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/club/edit')
  await page.getByLabel('Club name').fill('TK Lipa')
  // Leaving with an unsaved name raises a question. After the no, the form still holds the name,
  // and saving it must work.
  await page.getByRole('link', { name: 'Cancel' }).click()
  await stay(page)
  await page.getByRole('button', { name: 'Save' }).click()
  // The new name has to appear in the link without a reload.
  await expect(page.getByRole('link', { name: 'TK Lipa' })).toBeVisible()
})

test('a report tells what the courts took in and who played', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/admin/reports')
  const bookings = page.locator('dl div').filter({ hasText: 'Bookings' }).locator('dd')
  // Waits for a number, so that the report has loaded before the courts are chosen.
  await expect(bookings).toHaveText(/^\d+$/)
  await page.getByRole('button', { name: 'Choose the courts' }).click()
  await page.getByRole('button', { name: 'Teren 1' }).click()
  await page.getByRole('button', { name: 'Create a report' }).click()
  const court = page.locator('.table tbody tr')
  await expect(court).toHaveCount(1)
  // The first element is the whole match and is skipped: "Bookings: 12" gives '12'. With one court
  // chosen, the total above the table must be the same number.
  const [, count = ''] = /Bookings: (\d+)/.exec(await court.innerText())!
  await expect(bookings).toHaveText(count)
  await page.getByRole('link', { name: 'Revenues by booking type' }).click()
  await expect(page.getByRole('button', { name: /\d+%\s*Members/ })).toBeVisible()
  await expect(page.locator('tbody tr').first()).toContainText('h')
  // Going back must restore both the chosen court and its figures.
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Teren 1' })).toHaveAttribute('aria-pressed', 'true')
  await expect(bookings).toHaveText(count)
})

test('an operator makes a club, which answers at its own address; members see none of this', async ({ page, browser, baseURL }) => {
  await signIn(page, 'operator@example.com')
  await page.goto('/superadmin/new')
  await page.getByLabel('Naziv kluba').fill('TK Nova zora')
  await page.getByLabel('Poddomena').fill('zora')
  await page.getByRole('button', { name: 'Spremi' }).click()
  await page.getByRole('link', { name: 'Posjeti klupsku aplikaciju' }).click()
  // The link leads to a host named after the subdomain entered above.
  await expect(page).toHaveURL(/\/\/zora\.localhost/)
  // The request is sent from within the page, so its relative address goes to the new club's host
  // and returns that club's record.
  expect(await page.evaluate(async () => (await (await fetch('/v2/club/this')).json()).name)).toBe('TK Nova zora')

  const member = await openAs(browser, baseURL, 'member@example.com', '/superadmin')
  await expect(member.getByText('TK Nova zora')).toBeHidden()
  // Each page must state the refusal in words; an empty page wouldn't pass.
  for (const address of ['/superadmin', '/admin/users', '/admin/courts', '/admin/reports']) {
    await member.goto(address)
    await expect(member.getByText(/nemate pristup/), address).toBeVisible()
  }
})

test('until the club is there, its administrator waits and is not turned away', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  let answer = () => {}
  // The promise hands out its `resolve`, so the test decides when the club arrives. The executor
  // runs at once, which means `answer` is already the real function when the route is set up.
  const held = new Promise<void>(resolve => (answer = resolve))
  // Set up after the sign-in, which is thus not held back, and before the page is opened, whose
  // request must be caught.
  await page.route('**/v2/club/this', async route => {
    await held
    await route.continue()
  })
  await page.goto('/en/admin/courts')
  // Checked before the absence of the refusal, since that text is also absent from a page that
  // hasn't been drawn yet.
  await expect(page.getByRole('main').locator('.waiting-row').first()).toBeVisible()
  await expect(page.getByText('You tried to access')).toBeHidden()
  // Lets the held request continue to the server; the same page must then show its content without
  // being opened again.
  answer()
  await expect(page.getByRole('link', { name: 'Add a new court' })).toBeVisible()
})
