/*
 * Leaves pages open from one evening to the next morning and checks that they move on to the new
 * day. Two clocks are involved: the server's, set through /sample/clock, and the browser's,
 * installed in the context before the pages under test are opened. A booking made through the API
 * depends on the first, and what an open page does overnight on the second.
 */
import { apiClient, expect, signIn, test } from './app'

const hour = 3_600_000
// Court 4 is free then. Today's bookings in the seed data depend on the current hour.
const evening = new Date().setHours(20, 0, 0, 0) + 4 * 24 * hour
/**
 * Twelve hours after 20:00 is 08:00, which is past midnight but before the booking at 10:00.
 */
const morning = evening + 12 * hour
/**
 * This locale writes year-month-day in local time. An ISO string would use UTC and could name a
 * neighbouring day.
 */
const isoDate = (time: number) => new Date(time).toLocaleDateString('en-CA')
/**
 * Month 03 and day 09 become “09.03.”, as the heading shows them.
 */
const shownDate = (time: number) => isoDate(time).replace(/\d+-(\d+)-(\d+)/, '$2.$1.')

test('pages left open overnight show the new day, and marking attendance does not change the day before', async ({ page, context }) => {
  await signIn(page, 'admin@example.com')
  const request = await apiClient(page)
  const setClock = (time: number) => page.request.post('/sample/clock', { data: { time: new Date(time) } })
  // A code is the hour times 100, so 2000 appears as 20:00.
  const book = (time: number, code: number, more = {}) =>
    request('POST', 'reservation', { date: isoDate(time), times: [{ time: code }], players: [{ id: 3 }], court_id: 4, repeat: 0, name: '', ...more })

  await setClock(evening)
  const training = await book(evening, 2000, { type: 'school_group', group: { id: 200001 } })
  await context.clock.install({ time: evening })
  const [group, courts] = [await context.newPage(), await context.newPage()]
  await Promise.all([page.goto('/'), group.goto('/school/200001'), courts.goto('/courts')])

  const own = page.locator('.reservation')
  await expect(own).toHaveText([/20:00/])
  const pupil = group.locator('.marks button').first()
  await pupil.click()
  await expect(pupil).toHaveAttribute('aria-pressed', 'true')
  const heading = courts.getByRole('heading', { level: 1 })
  await expect(heading).toContainText(shownDate(evening))

  await setClock(morning)
  // Booked before the browser's clock jumps, so that the pages find it when they refresh.
  await book(morning, 1000)
  await context.clock.fastForward(morning - evening)
  await expect(own).toHaveText([/10:00/])
  await expect(heading).toContainText(shownDate(morning))
  await expect(pupil).toHaveAttribute('aria-pressed', 'false')
  await pupil.click()
  await expect(pupil).toHaveAttribute('aria-pressed', 'true')
  // The morning's click must neither remove the evening's mark nor add another to that training.
  expect(await request('GET', `attendance?filter[reservation]=${training.id}`)).toHaveLength(1)
})

test('a booking dialog left open overnight returns to the hours, without the ones chosen the day before', async ({ page, context }) => {
  await signIn(page, 'member@example.com')
  await page.request.post('/sample/clock', { data: { time: new Date(evening) } })
  await context.clock.install({ time: evening })
  await page.goto('/courts')
  await page.getByRole('listitem').filter({ hasText: 'Teren 1' }).getByRole('button', { name: 'Rezerviraj' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: /^21:00 - / }).click()
  const next = dialog.getByRole('button', { name: 'Rezerviraj' })
  await next.click()
  await dialog.getByRole('button', { name: 'Dalje' }).click()
  await expect(dialog).toContainText('21:00 — 22:00 h')

  // The server's clock stays in the evening, so the dialog has to notice the new day by itself.
  await context.clock.fastForward(morning - evening)
  await expect(dialog.getByRole('heading', { name: 'Rezervacija' })).toBeVisible()
  await expect(next).toBeDisabled()
  await expect(dialog).not.toContainText('21:00')
})
