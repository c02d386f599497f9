/*
 * Opens the application's pages in a browser and lets axe examine each one as it is displayed. The
 * tests are divided by account, since each signs in as somebody who uses the pages in its list;
 * the sign-in page is examined without an account. An empty list from `findFaults` means that a
 * page passed.
 */
import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { expect, signIn, test, waitForAnimations } from './app'

async function findFaults(page: Page) {
  // Axe sees just what is in the page at that moment, so content that is still loading has to
  // arrive first.
  await page.waitForLoadState('networkidle')
  // Texts that are still fading in have too little contrast.
  await waitForAnimations(page)
  const { violations } = await new AxeBuilder({ page }).analyze()
  // One text for each broken rule, with the elements concerned, such as "color-contrast: .date,
  // .price", so that a failed comparison shows what to look at.
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ target }) => target).join(', ')}`)
}

test('the sign-in page has no accessibility faults', async ({ page }) => {
  await page.goto('/login')
  expect(await findFaults(page)).toEqual([])
})

test('the pages that members use most and the booking dialog have no accessibility faults', async ({ page }) => {
  // Many pages, one after the other.
  test.setTimeout(300_000)
  await signIn(page, 'member@example.com')
  // '/courts' must stay last: the steps after the loop continue on that page.
  for (const address of ['/', '/reservation', '/messages', '/notification', '/player/6/payments', '/result', '/schedule', '/liga', '/liga/1', '/liga/1/6', '/liga/elo/644', '/cup', '/cup/1', '/trainer', '/rankings', '/team/26/stats', '/player/28', '/player/12/profile', '/courts']) {
    await page.goto(address)
    expect(await findFaults(page), address).toEqual([])
  }
  // On the next day, no hour has passed yet, whatever the time of the test.
  await page.getByRole('button', { name: 'Sljedeći dan' }).click()
  await page.getByRole('button', { name: 'Rezerviraj' }).first().click()
  // Without this wait, the examination could run before the dialog is there.
  await expect(page.getByRole('dialog')).toBeVisible()
  expect(await findFaults(page)).toEqual([])
})

test('the shop and its orders have no accessibility faults', async ({ page }) => {
  test.slow()
  await signIn(page, 'cashier@example.com')
  for (const address of ['/shop', '/services/stringing', '/admin/orders', '/admin/orders/1', '/admin/workorders', '/admin/orders/new?productId=stringing']) {
    await page.goto(address)
    expect(await findFaults(page), address).toEqual([])
  }
})

test('the tennis school has no accessibility faults', async ({ page }) => {
  test.slow()
  await signIn(page, 'trainer@example.com')
  // Addresses that differ only after the '#' don't load a new document, so the page itself has to
  // react to the change.
  for (const address of ['/school', '/school/new', '/school/200001', '/school/200001#1', '/school/200001#2', '/school/200001/16', '/school/200001/edit', '/trainer', '/trainer/3', '/trainer/5/edit']) {
    await page.goto(address)
    expect(await findFaults(page), address).toEqual([])
  }
})

test('the administration of a club has no accessibility faults', async ({ page }) => {
  test.setTimeout(300_000)
  await signIn(page, 'admin@example.com')
  for (const address of ['/admin/courts', '/admin/courts/1/edit', '/admin/courts/new', '/admin/membership/3', '/admin/users', '/admin/club/edit', '/admin/reports', '/admin/reports/structure', '/admin/reports/reservationCancelations']) {
    // The pages are examined in English here; the address in a failure message leaves out the
    // prefix.
    await page.goto(`/en${address}`)
    expect(await findFaults(page), address).toEqual([])
  }
})
