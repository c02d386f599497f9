/*
 * Plays the shop and stringing orders through a browser, from the desk that takes an order to the
 * payment, and the life of a product from creation to deletion. Tests sign in with the helpers
 * from ./app and find controls by their visible Croatian labels. A stringing starts in
 * takeStringing, which leaves the string to the test, and buyers are chosen through the dialog
 * that pickMember handles. Some tests break requests on purpose, then check through the page or
 * the service that nothing was charged or ordered twice. Expected sums and counts depend on the
 * records that the back end starts with.
 */
import type { Page } from '@playwright/test'
import { expect, openAs, service, signIn, signInAdmin, test } from './app'

/**
 * Several matches are no error here, because the first in the document is clicked. A string
 * matches any part of a label, regardless of case: 'Naruči' would also match 'Dodaj naručitelja',
 * so such names are given as anchored patterns.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click()

/** Pages fade into each other: what is looked for has to be on the new one. */
const arrived = (page: Page, title: string) => expect(page.getByRole('heading', { name: title, exact: true, level: 1 })).toBeVisible()

async function pickMember(page: Page, opener: string, name: string) {
  await press(page, opener)
  await page.getByPlaceholder('Pronađi igrača').fill(name)
  await page.getByRole('dialog').getByRole('button', { name }).click()
  // press searches the whole page, so a dialog that is still closing could offer it the wrong
  // button.
  await expect(page.getByRole('dialog')).toHaveCount(0)
}

/** The desk, with everything chosen for a stringing of member@ but the string. */
async function takeStringing(page: Page) {
  await signIn(page, 'cashier@example.com')
  await page.goto('/services/stringing/preview')
  await page.getByRole('link', { name: 'Novo špananje' }).click()
  // Nothing has been chosen yet, so the order can't be sent.
  await expect(page.getByRole('button', { name: 'Naruči', exact: true })).toBeDisabled()
  await pickMember(page, 'Dodaj naručitelja', 'Marko Lisičar')
  await press(page, /^Crveni 300 g/)
}

test('the desk takes a racquet, the stringer finishes it, its owner sees what is paid', async ({ page, browser, baseURL }) => {
  // Triples the time limit, as three users work one after the other.
  test.slow()
  await takeStringing(page)
  await press(page, /^Multifilament/)
  await expect(page.getByText('26,00 €')).toBeVisible()
  // The form opens with a person already assigned to the job. This one is replaced before the
  // order is sent.
  await press(page, 'Ukloni: Mladen Fuček')
  await pickMember(page, 'Dodaj osobu', 'Saša Delimar')
  // The description also serves as a mark: the stringer finds the job by this text below.
  await page.getByLabel('Opis posla').fill('Do petka navečer')
  await press(page, /^Naruči$/)
  await expect(page).toHaveURL(/\/admin\/orders$/)
  const taken = page.locator('.order-card').first()
  await expect(taken).toContainText('Marko Lisičar')
  await expect(taken).toContainText('Nije plaćeno')

  const stringer = await openAs(browser, baseURL, 'trainer@example.com', '/')
  await stringer.getByRole('link', { name: /Do petka navečer/ }).click()
  await arrived(stringer, 'Radni nalog')
  await expect(stringer.getByText('Crveni 300 g', { exact: true })).toBeVisible()
  await expect(stringer.getByText('Multifilament 1.30')).toBeVisible()
  await press(stringer, 'Završeno')
  // Choosing the state is not enough. The owner sees it after it has been saved.
  await press(stringer, 'Spremi promjene')
  await expect(stringer.getByText('Uspješno ste spremili radni nalog')).toBeVisible()

  const owner = await openAs(browser, baseURL, 'member@example.com', '/player/6/orders')
  const order = owner.locator('.order-card').first()
  await expect(order).toContainText('Završeno')
  await order.getByRole('link').click()
  await arrived(owner, 'Narudžba')
  await expect(owner.getByText('Nije plaćeno')).toBeVisible()
  // The owner may look but not take the payment. A count of zero also passes on a page that is
  // still empty, so the check comes after the text above has appeared.
  await expect(owner.getByRole('button', { name: 'Gotovina' })).toHaveCount(0)

  await signInAdmin(page)
  // The address of the owner's page contains the number of the new order, so the test needn't know
  // it.
  await page.goto(new URL(owner.url()).pathname)
  await page.getByRole('link', { name: 'Uredi narudžbu' }).click()
  await page.waitForURL('**/admin/orders/*')
  await press(page, 'Akontacija')
  // This is the member's balance, not the price, which was 26,00 € at the desk.
  await expect(page.getByText('45,00 €')).toBeVisible()
  await press(page, /^Naplati/)
  await expect(page.getByText('Plaćeno', { exact: true })).toBeVisible()
  await owner.reload()
  await expect(owner.getByText('Plaćeno', { exact: true })).toBeVisible()
})

test('an order is charged once, though the answer got lost', async ({ page }) => {
  await signInAdmin(page)
  await page.goto('/admin/orders/1')
  let charges = 0
  await page.route('**/v2/order/1/payment', async route => {
    charges++
    // The back end receives and books the payment, but the abort hides its answer, so the page
    // sees a failed request.
    await route.fetch()
    await route.abort()
  })
  await press(page, 'Akontacija')
  await press(page, /^Naplati/)
  await expect(page.getByText('Plaćeno', { exact: true })).toBeVisible()
  await expect(page.getByRole('button', { name: /^Naplati/ })).toHaveCount(0)
  // This check doesn't wait, so it must follow those that show the payment as settled.
  expect(charges).toBe(1)
  const { data } = await (await service(page))('GET', 'wallet?filter[club]=1&include=owner&limit=100')
  // Starting from the 45,00 € seen in the test above, 24 means one deduction of 21. A second would
  // leave 3.
  expect(data.find(({ owner_id }: { owner_id: number }) => owner_id === 6).amount).toBe(24)
})

test('when only the job fails, trying again makes no second order', async ({ page }) => {
  await takeStringing(page)
  // The order itself still reaches the back end. Only the request for its job fails.
  await page.route('**/work_order', route => route.fulfill({ status: 500 }))
  await press(page, /^Naruči$/)
  await expect(page.getByText('Došlo je do greške. Pokušajte ponovno.')).toBeVisible()
  // The order exists by now, so its buyer is fixed.
  await expect(page.getByRole('button', { name: 'Ukloni: Marko Lisičar' })).toBeDisabled()
  await page.unroute('**/work_order')
  await press(page, /^Naruči$/)
  await expect(page).toHaveURL(/\/admin\/orders$/)
  // A second order from the repeated attempt would make this 52.
  await expect(page.getByText('Ukupno narudžbi: 51')).toBeVisible()
})

test('another buyer takes no racquet of the last one, and own string costs nothing', async ({ page }) => {
  await takeStringing(page)
  await press(page, /^Poliester/)
  await press(page, 'Ukloni: Marko Lisičar')
  await expect(page.getByRole('button', { name: 'Naruči', exact: true })).toBeDisabled()
  await pickMember(page, 'Dodaj naručitelja', 'Saša Delimar')
  // Reads the sum from the element around its label. The string chosen for the first buyer is
  // gone: 12,00 € is left, and choosing it again adds 9,00 € to make 21,00 €.
  await expect(page.getByText('Ukupan iznos za naplatu').locator('..')).toContainText('12,00 €')
  await press(page, /^Poliester/)
  await expect(page.getByText('21,00 €')).toBeVisible()
  // Without the anchors, 'Da' would also match labels with 'Dodaj'.
  await press(page, /^Da$/)
  await expect(page.getByText('Ukupan iznos za naplatu').locator('..')).toContainText('12,00 €')
  await press(page, /^Naruči$/)
  await expect(page).toHaveURL(/\/admin\/orders$/)

  const { data: [order] } = await (await service(page))('GET', 'order?include=items,work_orders&limit=1')
  // An array has to match in length, so there is exactly one item: the string isn't sold. The
  // empty racquet object matches whatever it contains, which is why its name is checked
  // separately.
  expect(order).toMatchObject({ total: 12, items: [{}], work_orders: [{ data: { clients_string: 1, racquet: {} } }] })
  expect(order.work_orders[0].data.racquet.name).toBeUndefined()
})

test('a product gets its picture and category, is sold, and is deleted after a question', async ({ page }) => {
  await signInAdmin(page)
  await page.goto('/shop')
  await page.getByRole('link', { name: 'Novi proizvod' }).click()
  await page.getByLabel('Naziv', { exact: true }).fill('Klupski šal')
  await page.getByLabel('Cijena').fill('12,50')
  await page.locator('input[type=file]').setInputFiles('public/hero_court.jpg')
  // A chosen picture has to be saved first. Until then the product can't be.
  await expect(page.getByRole('button', { name: 'Spremi', exact: true }).last()).toBeDisabled()
  await press(page, 'Spremi sliku')
  await expect(page.getByRole('button', { name: 'Ukloni sliku' })).toBeVisible()
  await press(page, 'Odjeća')
  await expect(page.getByRole('button', { name: 'Obriši: Žice' })).toHaveCount(0)
  await page.getByRole('button', { name: 'Spremi', exact: true }).last().click()

  await arrived(page, 'Proizvodi')
  await press(page, 'Odjeća')
  const product = page.getByRole('article').filter({ hasText: 'Klupski šal' })
  await product.scrollIntoViewIfNeeded()
  await expect(product).toContainText('12,50 €')
  await expect(product.locator('img')).toBeVisible()
  await product.getByRole('link', { name: 'Izradi narudžbu' }).click()
  await pickMember(page, 'Dodaj naručitelja', 'Marko Lisičar')
  await press(page, 'Broj artikala +')
  // Two pieces at 12,50 € each.
  await expect(page.getByText('25,00 €')).toBeVisible()
  await press(page, /^Naruči$/)
  await page.locator('.order-card').first().getByRole('link').click()
  await arrived(page, 'Narudžba')
  await page.getByRole('link', { name: /Klupski šal/ }).click()
  await arrived(page, 'Shop')

  await press(page, 'Obriši')
  // Declining must keep the product, so this comes before the real deletion.
  await press(page, /^Ne$/)
  await expect(page.getByRole('heading', { name: 'Klupski šal' })).toBeVisible()
  await press(page, 'Obriši')
  await press(page, /^Da$/)
  await expect(page).toHaveURL(/\/shop$/)
  await page.goto('/admin/orders')
  // The order outlives its product and keeps its sum.
  await expect(page.locator('.order-card').first()).toContainText('25,00 €')
})

test('somebody else’s job is no fault to try again, and one that is gone neither', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/admin/workorders/1')
  await expect(page.getByText('Pokušali ste pristupiti sadržaju kojem nemate pristup')).toBeVisible()
  await page.goto('/admin/workorders/99999')
  await expect(page.getByText('Nema podataka')).toBeVisible()
  // Also passes if there is no such button, so the message has to be on the page first.
  await expect(page.getByRole('button', { name: 'Pokušaj ponovno' })).toBeHidden()
})
