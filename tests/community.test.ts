/*
 * Drives the news and classified pages in a browser and checks what an administrator, a member and
 * a buyer see after every action. The tests sign in with helpers from ./app and then work through
 * visible labels and buttons, which are English under /en and Croatian elsewhere, so a changed
 * translation breaks the locators. Where two people take part, openAs gives the second one a page
 * of their own while the first stays signed in. Some tests intercept requests to /v2, and such a
 * route has to be in place before the click or paste that sends the request.
 */
import type { Page } from '@playwright/test'
import { expect, holdRequests, openAs, signIn, test } from './app'

/**
 * Playwright resolves this path against the directory the tests are started from.
 */
const picture = 'public/hero_court.jpg'

/**
 * Returns after the button for removing the picture has appeared, so the caller can submit the
 * form knowing that the picture is in it. Button names match by substring, hence first() where
 * several could fit.
 */
async function choosePicture(page: Page) {
  await page.locator('input[type=file]').first().setInputFiles(picture)
  await page.getByRole('button', { name: 'Spremi' }).first().click()
  await expect(page.getByRole('button', { name: 'Ukloni sliku' })).toBeVisible()
}

test('an administrator publishes news with a notification, a member reads it, and the administrator edits and deletes it', async ({ page, browser, baseURL }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/news/new')
  // Submitting the empty form has to show the message and leave the form open, because the next
  // steps fill in that same form. The name is exact since "Publish" would also match "Publish and
  // send".
  await page.getByRole('button', { name: 'Publish', exact: true }).click()
  await expect(page.getByText('You must enter a news title')).toBeVisible()

  await page.getByLabel('News title').fill('Otvoren je novi teren')
  await page.getByRole('textbox', { name: 'Text' }).fill('Dođite u subotu!')
  await page.getByRole('button', { name: 'Send', exact: true }).click()
  // The second click of the double click must not create a second article. The count of one, taken
  // after the list has opened, would show two otherwise.
  await page.getByRole('button', { name: 'Publish and send' }).dblclick()
  await expect(page).toHaveURL(/\/news$/)
  const own = page.getByRole('article').filter({ hasText: 'Otvoren je novi teren' })
  await expect(own).toHaveCount(1)

  const member = await openAs(browser, baseURL, 'member@example.com', '/')
  await member.getByRole('button', { name: /Otvoren je novi teren/ }).click()
  await expect(member.getByText('Dođite u subotu!')).toBeVisible()
  // toBeHidden also passes when the element doesn't exist, so it proves something here because the
  // text of the article has already been waited for.
  await expect(member.getByRole('link', { name: 'Uredi' })).toBeHidden()

  await own.getByRole('link', { name: 'Edit' }).click()
  await page.getByLabel('Title').fill('Otvorena su dva terena')
  await page.getByRole('button', { name: 'Save' }).click()
  // Locators are evaluated anew at each use. After saving, the one that filters by the old title
  // finds nothing, so the renamed article needs its own.
  const changed = page.getByRole('article').filter({ hasText: 'Otvorena su dva terena' })
  await changed.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click()
  await expect(changed).toBeHidden()
})

test('an administrator can publish news only when all pasted pictures are uploaded', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/news/new')
  await page.getByLabel('News title').fill('Slike s turnira')
  await page.getByRole('textbox', { name: 'Text' }).fill('Finale')
  // The uploads are held before the paste. Otherwise they could finish before the test looks at
  // the button, and its disabled state would be missed.
  const release = await holdRequests(page, '**/v2/media')
  // The event is built inside the page, where DataTransfer and ClipboardEvent exist. It bubbles
  // and is cancelable like a real paste, so a handler on a parent element gets it and can prevent
  // the default action.
  await page.getByRole('textbox', { name: 'Text' }).evaluate(async text => {
    const picture = await (await fetch('/hero_court.jpg')).blob()
    const clipboardData = new DataTransfer()
    for (const name of ['one.jpg', 'two.jpg']) clipboardData.items.add(new File([picture], name, { type: 'image/jpeg' }))
    text.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  })
  const publish = page.getByRole('button', { name: 'Publish', exact: true })
  await expect(publish).toBeDisabled()
  release()
  // click waits until the button is enabled, so this line also waits for both released uploads.
  await publish.click()
  await page.getByRole('link', { name: 'Slike s turnira', exact: true }).click()
  await expect(page.locator('.content-tiny img')).toHaveCount(2)
})

test('an administrator pastes spreadsheet cells as text, and continues typing below pasted pictures', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/news/new')
  const text = page.getByRole('textbox', { name: 'Text' })
  // Pastes texts, keyed by their MIME type, and files in one event. All files claim to be
  // image/png, so broken.png, which holds just the letter x, can be told from a picture by its
  // content alone. The call returns once the event is dispatched and doesn't wait for uploads, so
  // callers wait for the result themselves.
  const paste = (texts: Record<string, string>, ...names: string[]) => text.evaluate(async (field, { texts, names }) => {
    const picture = await (await fetch('/hero_court.jpg')).blob()
    const clipboardData = new DataTransfer()
    for (const [type, content] of Object.entries(texts)) clipboardData.setData(type, content)
    for (const name of names) clipboardData.items.add(new File([name === 'broken.png' ? 'x' : picture], name, { type: 'image/png' }))
    field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, { texts, names })

  await text.click()
  await paste({}, 'first.png')
  // Typing starts after the picture is in the field. The text must then land in a paragraph
  // directly below it, which "img + p" checks.
  await expect(text.locator('img')).toHaveCount(1)
  await page.keyboard.type('Pobjednici')
  await expect(text.locator('img + p')).toHaveText('Pobjednici')

  for (const key of ['ControlOrMeta+a', 'Delete']) await text.press(key)
  const table = '<table><tr><td>Ana</td><td>12</td></tr><tr><td>Mia</td><td>9</td></tr></table>'
  // The same cells arrive as plain text, HTML and a picture. The two rows must become two
  // paragraphs, and the picture must be left out: if it stayed, the later count would be 3 instead
  // of 2. toHaveText collapses white space, so a tab between the cells would match as well.
  await paste({ 'text/plain': 'Ana\t12\nMia\t9', 'text/html': table }, 'image.png')
  await expect(text.locator('p')).toHaveText(['Ana 12', 'Mia 9'])

  // The second upload fails.
  let uploads = 0
  await page.route('**/v2/media', route => (++uploads === 2 ? route.abort() : route.continue()))
  await paste({}, 'one.png', 'two.png', 'broken.png', 'three.png')
  await expect(page.getByText('The chosen file is not a JPG, PNG, WebP or GIF picture')).toBeVisible()
  // Of four files one loses its upload and broken.png is refused, which leaves 4 − 2 = 2 pictures.
  await expect(text.locator('img')).toHaveCount(2)
  await page.keyboard.type('Finale')
  // Counted again because typing must not replace a picture that was just pasted.
  await expect(text.locator('img')).toHaveCount(2)
  await expect(text.locator('p')).toHaveText(['Ana 12', 'Mia 9', 'Finale'])
})

test('an administrator is asked before going back from unsaved news', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/news')
  await page.getByRole('link', { name: 'Publish' }).first().click()
  await page.getByLabel('News title').fill('Još nije gotovo')
  await page.goBack()
  // Playwright's role locator sees dialogs drawn in the page, not the browser's own prompts.
  // Answering "No" keeps the form with the unsaved title.
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click()
  await expect(page.getByLabel('News title')).toHaveValue('Još nije gotovo')
})

test('a member advertises a racquet, another asks about it, and both see new messages at once', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/classified')
  await page.getByRole('link', { name: 'Objavi oglas' }).click()
  await page.getByLabel('Naziv oglasa').fill('Reket za početnike')
  await page.getByRole('button', { name: 'Reket', exact: true }).click()
  // Typed with a decimal comma and one decimal place; the advertisement later shows it as 12,50 €.
  await page.getByLabel('Cijena').fill('12,5')
  await choosePicture(page)
  await page.getByRole('button', { name: 'Objavi oglas' }).dblclick()
  await expect(page).toHaveURL(/\/classified$/)
  const card = page.getByRole('tabpanel').first().getByRole('article').filter({ hasText: 'Reket za početnike' })
  await expect(card).toHaveCount(1)
  await card.getByRole('link', { name: 'Reket za početnike', exact: true }).click()
  await expect(page).toHaveURL(/\/classified\/\d+$/)
  await expect(page.getByText('12,50 €')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Pošalji poruku' })).toBeHidden()

  // The address already contains the number of the advertisement, because the test has waited for
  // it above. The buyer therefore opens the same one.
  const buyer = await openAs(browser, baseURL, 'player28@example.com', page.url())
  await buyer.getByPlaceholder('Upiši poruku').fill('Je li još tu?')
  await buyer.getByPlaceholder('Upiši poruku').press('Enter')
  // The seller's page isn't reloaded, so the question has to arrive by itself.
  await expect(page.getByText('Je li još tu?')).toBeVisible()
  await page.getByPlaceholder('Upiši poruku').fill('Jest')
  await page.getByPlaceholder('Upiši poruku').press('Enter')
  // A reply shown once on sending and again on arrival would count as two, so both sides are
  // checked for exactly one.
  await expect(buyer.getByText('Jest', { exact: true })).toHaveCount(1)
  await expect(page.getByText('Jest', { exact: true })).toHaveCount(1)

  await page.getByRole('link', { name: 'Uredi' }).click()
  await page.getByRole('button', { name: 'Obriši fotografiju' }).click()
  // An emptied price is saved as "on request", not as zero.
  await page.getByLabel('Cijena').fill('')
  await page.getByRole('button', { name: 'Spremi oglas' }).click()
  await expect(page.getByText('Cijena na upit')).toBeVisible()
  await page.getByRole('button', { name: 'Obriši', exact: true }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Da' }).click()
  await expect(page).toHaveURL(/\/classified$/)
  await expect(page.getByRole('article').filter({ hasText: 'Reket za početnike' })).toHaveCount(0)
})

test('a link to another site opens in a new tab', async ({ page, context }) => {
  // Routed on the context because the new tab is a separate page, which a route on the first page
  // wouldn't cover.
  await context.route('https://www.example.com/**', route => route.fulfill({ body: 'Raspored' }))
  await signIn(page, 'member@example.com')
  await page.goto('/news/3')
  // Waiting for the popup starts before the click, or the event could pass unnoticed.
  const [newTab] = await Promise.all([page.waitForEvent('popup'), page.getByRole('link', { name: 'Cijeli raspored' }).click()])
  await expect(newTab).toHaveURL('https://www.example.com/skola')
  await expect(page).toHaveURL(/\/news\/3$/)
})

test('an administrator publishes news once when the response is lost', async ({ page }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/news/new')
  await page.route('**/v2/news', async route => {
    if (route.request().method() !== 'POST') return route.fallback()
    // The back end receives and handles the request, then the page gets a network error instead of
    // the answer. The page must still end up at the list, and sending again blindly would give two
    // articles.
    await route.fetch()
    await route.abort()
  })
  await page.getByLabel('News title').fill('Samo jednom')
  await page.getByRole('button', { name: 'Publish', exact: true }).click()
  await expect(page).toHaveURL(/\/news$/)
  const published = page.getByRole('article').filter({ hasText: 'Samo jednom' })
  await expect(published).toHaveCount(1)

  // A second article with the same title never reaches the back end. The first must not be mistaken for it.
  await page.unroute('**/v2/news')
  // Here the request is dropped without being forwarded, so an error is the right outcome and the
  // typed title has to stay in the form.
  await page.route('**/v2/news', route => (route.request().method() === 'POST' ? route.abort() : route.fallback()))
  await page.goto('/en/news/new')
  await page.getByLabel('News title').fill('Samo jednom')
  await page.getByRole('button', { name: 'Publish', exact: true }).click()
  await expect(page.getByText('An error occurred, please try again')).toBeVisible()
  await expect(page.getByLabel('News title')).toHaveValue('Samo jednom')
})
