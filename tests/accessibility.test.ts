import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { expect, signIn, test, waitForAnimations } from './app'

async function faults(page: Page) {
  await page.waitForLoadState('networkidle')
  // Half faded texts have too little contrast.
  await waitForAnimations(page)
  const { violations } = await new AxeBuilder({ page }).analyze()
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ target }) => target).join(', ')}`)
}

test('screen readers and weak eyes get along with the sign-in page', async ({ page }) => {
  await page.goto('/login')
  expect(await faults(page)).toEqual([])
})

test('they get along with what members open most, and with the booking dialog', async ({ page }) => {
  // Many pages, one after the other.
  test.setTimeout(300_000)
  await signIn(page, 'member@example.com')
  for (const address of ['/', '/reservation', '/messages', '/notification', '/player/6/payments', '/result', '/schedule', '/liga', '/liga/1', '/liga/1/6', '/liga/elo/644', '/cup', '/cup/1', '/trainer', '/rankings', '/team/26/stats', '/player/28', '/player/12/profile', '/courts']) {
    await page.goto(address)
    expect(await faults(page), address).toEqual([])
  }
  await page.getByRole('button', { name: 'Sljedeći dan' }).click()
  await page.getByRole('button', { name: 'Rezerviraj' }).first().click()
  await expect(page.getByRole('dialog')).toBeVisible()
  expect(await faults(page)).toEqual([])
})

test('they get along with the shop and its orders', async ({ page }) => {
  test.slow()
  await signIn(page, 'cashier@example.com')
  for (const address of ['/shop', '/services/stringing', '/admin/orders', '/admin/orders/1', '/admin/workorders', '/admin/orders/new?productId=stringing']) {
    await page.goto(address)
    expect(await faults(page), address).toEqual([])
  }
})

test('they get along with the tennis school', async ({ page }) => {
  test.slow()
  await signIn(page, 'trainer@example.com')
  for (const address of ['/school', '/school/new', '/school/200001', '/school/200001#1', '/school/200001#2', '/school/200001/16', '/school/200001/edit', '/trainer', '/trainer/3', '/trainer/5/edit']) {
    await page.goto(address)
    expect(await faults(page), address).toEqual([])
  }
})

test('they get along with what those who run a club open', async ({ page }) => {
  test.setTimeout(300_000)
  await signIn(page, 'admin@example.com')
  for (const address of ['/admin/courts', '/admin/courts/1/edit', '/admin/courts/new', '/admin/membership/3', '/admin/users', '/admin/club/edit', '/admin/reports', '/admin/reports/structure', '/admin/reports/reservationCancelations']) {
    await page.goto(`/en${address}`)
    expect(await faults(page), address).toEqual([])
  }
})
