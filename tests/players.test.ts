/*
 * The tests follow members, administrators and a trainer through the player list, profiles,
 * registration and account deletion. They work through the user interface and check what the page
 * shows afterwards; some intercept requests to make a save fail or lose its response, and one
 * prepares a booking through the API. Names, ids, balances and totals are written out in the
 * checks, so they depend on the test data and must change with it.
 */
import { readSheet } from 'read-excel-file/node'
import writeXlsxFile from 'write-excel-file/node'
import { apiClient, expect, openAs, signIn, test } from './app'

test('a member searches for another member and writes to them', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player')
  await expect(page.getByText('Ukupno članova: 64')).toBeVisible()
  await page.getByPlaceholder('Pretraži igrače').fill('ines hab')
  const rows = page.getByRole('main').locator('a.line')
  // Waits for the search to narrow the list to one row, because a click on a locator that matches
  // several rows fails.
  await expect(rows).toHaveCount(1)
  await rows.click()
  await page.getByRole('button', { name: 'Nazad' }).click()
  // The search text must survive the visit to the profile, so the same row can be opened again.
  await expect(page.getByPlaceholder('Pretraži igrače')).toHaveValue('ines hab')
  await rows.click()
  await expect(page.getByRole('heading', { name: 'Ines Habulin' })).toBeVisible()
  await expect(page.getByRole('link', { name: 'Nazovi' })).toHaveAttribute('href', /^tel:\+385/)
  await expect(page.getByText('Rezervacije')).toHaveCount(0)
  await page.getByRole('button', { name: 'Pošalji poruku' }).click()
  await expect(page).toHaveURL(/\/messages\/\d+$/)

  await page.goto('/player/12')
  // Waits for the profile to appear; on a page that is still empty, the check for no call link
  // would pass at once.
  await expect(page.getByRole('button', { name: 'Pošalji poruku' })).toBeVisible()
  await expect(page.getByRole('link', { name: 'Nazovi' })).toHaveCount(0)
})

test('an administrator confirms an applicant, sets a membership, adds funds, blocks and unblocks them', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/player/8')
  await page.getByRole('button', { name: 'Confirm Membership' }).click()
  // The request notice has to disappear without a reload once the membership is confirmed.
  await expect(page.getByText('You have received a request')).toHaveCount(0)

  await page.getByRole('button', { name: 'Premium' }).click()
  await expect(page.getByRole('button', { name: 'Premium' })).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('button', { name: 'Enter the first payment' }).click()
  await page.getByRole('dialog').getByLabel('Add funds').fill('30')
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click()
  await expect(page.getByRole('link', { name: 'Account balance 30,00 €' })).toBeVisible()

  await page.getByRole('button', { name: 'Cashier' }).click()
  await expect(page.getByRole('button', { name: 'Cashier' })).toHaveAttribute('aria-pressed', 'true')
  // Needs the exact name, since a loose match ignores case and would find 'Block user' inside
  // 'Unblock user' as well.
  const block = page.getByRole('button', { name: 'Block user', exact: true })
  await block.click()
  await expect(page.getByText('This user has no access to the app')).toBeVisible()
  await page.getByRole('button', { name: 'Unblock user' }).first().click()
  await expect(block).toBeVisible()
})

test('an administrator sees that the old membership was removed when the new one can’t be saved', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/player/6')
  const year = page.getByRole('button', { name: 'Godišnja' })
  await expect(year).toHaveAttribute('aria-pressed', 'true')
  // Fails just the POST that saves the new membership. Other methods on this address reach the
  // server, so the old membership can really be removed.
  await page.route('**/v2/user/6/membership', route => (route.request().method() === 'POST' ? route.fulfill({ status: 500 }) : route.continue()))
  await page.getByRole('button', { name: 'Premium' }).click()
  await expect(page.getByText('The previous membership type was removed')).toBeVisible()
  // The page must show the state on the server, where neither the old nor the new type is set, and
  // not fall back to the old choice.
  await expect(year).toHaveAttribute('aria-pressed', 'false')

  // With the interception gone, the same page must be able to set the membership again without a
  // reload.
  await page.unroute('**/v2/user/6/membership')
  await year.click()
  await expect(year).toHaveAttribute('aria-pressed', 'true')
})

test('an administrator appoints another; the change is shown as saved although the response is lost', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/player/12')
  await page.route('**/v2/user/12', async route => {
    if (route.request().method() !== 'PUT') return route.continue()
    // Lets the server carry out the change and then drops the response, so the page sees a network
    // error for a change that was saved. Requests other than PUT pass, which lets the page read
    // the real state.
    await route.fetch()
    await route.abort()
  })
  await page.getByRole('button', { name: 'Set as administrator' }).click()
  // An enabled button with the opposite action shows both that the new role is known and that
  // saving is over.
  await expect(page.getByRole('button', { name: 'Remove as administrator' })).toBeEnabled()
  await expect(page.getByText('An error occurred')).toHaveCount(0)
})

test('a member saves their profile; the save button disappears and the password field is empty', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/6')
  await page.getByRole('link', { name: 'Uredi profil' }).click()
  const save = page.getByRole('button', { name: 'Spremi izmjene' })
  const password = page.getByLabel('Nova lozinka', { exact: true })
  // Waits until the form is filled with the saved data; only then does a missing save button mean
  // that nothing has changed.
  await expect(page.getByLabel('Mjesto')).toHaveValue('Zagreb')
  await expect(save).toHaveCount(0)

  await page.getByLabel('Mjesto').fill('Pula')
  await page.getByRole('button', { name: 'Promijeni lozinku' }).click()
  // Five characters are below the minimum of 8, so the form must show the rule. The next password
  // has 11 and passes.
  await password.fill('short')
  await save.click()
  await expect(page.getByText('Lozinka mora imati barem 8 znakova.')).toBeVisible()
  await password.fill('password456')
  await page.getByLabel('Potvrda nove lozinke').fill('password456')
  await save.click()
  await expect(page.getByText('Uspješno ste spremili promjene')).toBeVisible()
  // The saved values are now the starting point of the form, so there is nothing left to save, and
  // the password must not stay in its field.
  await expect(save).toHaveCount(0)
  await expect(password).toHaveValue('')

  // A reload drops the state of the page, so 'Pula' must come from the server.
  await page.reload()
  await expect(page.getByLabel('Mjesto')).toHaveValue('Pula')
  // The signed-in member is player 6, so editing player 12 must be refused.
  await page.goto('/player/12/edit')
  await expect(page).toHaveURL('/401')
})

test('an administrator registers one player with the form and more with the Excel template', async ({ page, request }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/player')
  await page.getByRole('link', { name: 'Register a new player' }).click()
  const register = page.getByRole('button', { name: 'Register a player' })
  // The e-mail address is that of an existing member, so the first complete attempt is refused by
  // the server and the form has to stay usable. The exact match keeps 'Name' from also finding
  // 'Surname'.
  for (const [label, value] of [['Name', 'Jana'], ['Surname', 'Kolar'], ['Town', 'Zagreb'], ['Mobile Number', '0911'], ['E-mail address', 'member@example.com']]) {
    await page.getByLabel(label!, { exact: true }).fill(value!)
  }
  await page.getByLabel('Password', { exact: true }).fill('password1')
  await page.getByLabel('Repeat password').fill('password1')
  await page.getByLabel('Date of Birth').fill('2999-01-01')
  await register.click()
  await expect(page.getByText('The date can’t be in the future')).toBeVisible()
  await page.getByLabel('Date of Birth').fill('1990-05-31')
  await page.locator('#fileinput').setInputFiles('public/cup.jpg')
  // A chosen picture blocks registration until it is saved, so it can't be left out by accident.
  await expect(register).toBeDisabled()
  await page.getByRole('button', { name: 'Save Image' }).click()
  await register.click()
  await expect(page.getByText('An error occurred - ')).toBeVisible()
  await page.getByLabel('E-mail address').fill('jana@example.com')
  await register.click()
  await expect(page).toHaveURL('/en/player')
  await expect(page.getByText('Total Members: 67')).toBeVisible()

  await page.goto('/en/player/bulk')
  // Reads the address and fetches the template directly, which gives its bytes without handling a
  // browser download.
  const link = await page.getByRole('link', { name: 'Download excel' }).getAttribute('href')
  const buffer = await (await request.get(link!)).body()
  const upload = (content: Buffer) => page.locator('input[accept=".xlsx"]').setInputFiles({ name: 'players.xlsx', mimeType: 'application/vnd.ms-excel', buffer: content })
  // Three uploads follow: a file that isn't a workbook, the untouched template, whose first sheet
  // has no players, and a filled workbook.
  await upload(Buffer.from('no sheet'))
  await expect(page.getByText('An error occurred during entry.')).toBeVisible()
  await upload(buffer)
  await expect(page.getByRole('main').getByText('The first sheet names no players.')).toBeVisible()
  // Takes the rows of the template's second sheet and writes them to a new workbook, where they
  // are on the first sheet, the one that is read for players. They add three players, so the total
  // goes from 67 to 70.
  await upload(await writeXlsxFile(await readSheet(buffer, 2) as string[][]).toBuffer())
  await expect(page.getByText('New users have been successfully entered')).toBeVisible()
  await page.getByRole('link', { name: 'List of players' }).click()
  await expect(page.getByText('Total Members: 70')).toBeVisible()
})

test('a member sees their balance and bookings before deleting the account, and a cashier still sees the balance', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/6')
  await page.getByRole('button', { name: 'Obriši profil' }).click()
  const dialog = page.getByRole('dialog')
  // The pattern accepts any number of bookings, and \s also matches a non-breaking space before
  // the euro sign.
  await expect(dialog).toContainText(/ostaje: 45,00\s€.*rezervacije: \d+/)
  await dialog.getByRole('button', { name: 'Da' }).click()
  await expect(page).toHaveURL(/login/)

  // Opens the payments of the deleted account as another user, since the balance must outlive the
  // account.
  const cashier = await openAs(browser, baseURL, 'cashier@example.com', '/player/6/payments')
  await expect(cashier.getByText('45,00 €').first()).toBeVisible()
  await cashier.close()
})

test('a trainer who deletes the account cancels only the trainings that no other trainer takes over', async ({ page }) => {
  await signIn(page, 'trainer@example.com')
  // The trainer leads the second group alone, and the first one with a colleague.
  const date = new Date(Date.now() + 2 * 86_400_000).toLocaleDateString('en-CA')
  await (await apiClient(page, 'trainer@example.com'))('POST', 'reservation', {
    date, times: [{ time: 1400 }], players: [{ id: 5 }], court_id: 1, repeat: 0, type: 'school_group', group: { id: 200002 },
  })
  await page.goto('/player/5')
  await page.getByRole('button', { name: 'Obriši profil' }).click()
  // Only the training without another trainer counts, hence 1. The test stops at the question and
  // doesn't confirm it, so the account remains.
  await expect(page.getByRole('dialog')).toContainText('Otkazuju se nadolazeće rezervacije: 1.')
})
