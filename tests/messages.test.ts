/*
 * Checks conversations and notifications from the side of the sender and of the receiver. Where a
 * second person matters, openAs gives them a window of their own, so that what they see has to
 * come through the server. Several tests hold, abort or answer requests themselves, to reach the
 * short moments while something is being sent or has just failed. Such a route must be in place
 * before the click that triggers the request, and a held one continues when its release function
 * is called.
 */
import type { Page } from '@playwright/test'
import { expect, holdRequests, openAs, signIn, test } from './app'

const main = (page: Page) => page.getByRole('main')
const unread = (page: Page) => page.getByRole('navigation').first().locator('.count')

test('a member opens proposed court times from the notifications and the messages, and the other player sees the reply at once', async ({ page, browser, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/')
  await main(page).getByRole('button', { name: /Predlaže termine/ }).click()
  await expect(page).toHaveURL(/\/messages\/\d+$/)
  await expect(page.getByText('Termine predlaže: Dražen Turković')).toBeVisible()
  // Kept to prove that the notification and the list of messages lead to the same conversation,
  // and to open it for the other player.
  const address = page.url()
  await page.goto('/messages')
  await main(page).getByRole('link', { name: /Dražen Turković.*Predloženi termini/ }).click()
  await expect(page).toHaveURL(address)

  // The other player has the conversation open before anything is sent and never reloads it, so
  // the reply must appear there by itself.
  const other = await openAs(browser, baseURL, 'player28@example.com', address)
  await expect(other.getByText('Termine predlaže: Marko Lisičar')).toBeVisible()
  await page.getByPlaceholder('Upiši poruku').fill('Može u četvrtak')
  // Keeps the text message pending, so that both pictures below are chosen before it has been
  // sent.
  const release = await holdRequests(page, '**/message')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  // Chooses a picture while the message is still being sent.
  await page.locator('input[type=file]').setInputFiles({ name: 'photo.heic', mimeType: 'image/heic', buffer: Buffer.from('') })
  await expect(page.getByText('Odabrana datoteka nije slika u formatu JPG')).toBeVisible()
  // An accepted picture turns the message field into one for a description, which the changed
  // placeholder shows. The refused file before it must not prevent this.
  await page.locator('input[type=file]').setInputFiles('public/hero_court.jpg')
  await expect(page.getByPlaceholder('Dodaj opis')).toBeVisible()
  release()
  await expect(other.getByText('Može u četvrtak')).toBeInViewport()

  // The text that has just been sent must not be carried over into the description of the picture.
  await expect(page.getByPlaceholder('Dodaj opis')).toHaveValue('')
  await page.getByPlaceholder('Dodaj opis').fill('Tu igramo')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  const shown = other.getByRole('listitem').filter({ hasText: 'Tu igramo' })
  await expect(shown).toBeInViewport()
  // The natural width stays 0 until the picture has loaded, and also when it is broken, so a
  // visible img element alone would not be enough.
  await expect.poll(() => shown.getByRole('img', { name: 'Slika' }).evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBeGreaterThan(0)
  await expect(page.getByPlaceholder('Upiši poruku')).toHaveValue('')
})

test('a member with a screen reader hears new messages, but not those that load', async ({ page }) => {
  // Collects what is added to the conversation while its changes are read out.
  await page.addInitScript(() => {
    // The script runs inside the browser and can't reach variables of the test, so the list hangs
    // on window, where heard() reads it. A full page load starts a new list.
    const heard: string[] = []
    Object.assign(window, { heard })
    new MutationObserver(changes => changes.forEach(({ target, addedNodes }) => {
      const log = (target as Element).closest('[role="log"]')
      // A log is read out unless aria-live is off, so a missing attribute counts as audible. The
      // observer watches the whole document because the log doesn't exist yet when the script
      // starts.
      if (log && log.getAttribute('aria-live') !== 'off') heard.push(...[...addedNodes].map(node => node.textContent!))
    })).observe(document, { childList: true, subtree: true })
  })
  const heard = () => page.evaluate(() => (window as unknown as { heard: string[] }).heard)
  const messages = page.getByRole('log').getByRole('listitem')

  await signIn(page, 'member@example.com')
  await page.goto('/messages/103')
  await expect(messages).not.toHaveCount(0)
  const newest = await messages.count()
  await page.getByRole('button', { name: 'Učitaj starije poruke' }).click()
  await expect.poll(() => messages.count()).toBeGreaterThan(newest)
  // The first messages and the older ones have both been added by now, so an empty list means that
  // the log was silent each time.
  expect(await heard()).toEqual([])

  // Sending before the log is audible again would add the new message silently, and the last check
  // would fail.
  await expect(page.getByRole('log')).not.toHaveAttribute('aria-live', 'off')
  await page.getByPlaceholder('Upiši poruku').fill('Stižem')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  // The exact array also fails if the message is read out twice, for example when the list is
  // drawn again after sending.
  await expect.poll(heard).toEqual([expect.stringContaining('Stižem')])
})

test('a member marks all notifications as read, including those of bookings, and the top bar shows no number', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/notification')
  // The number in the top bar covers both tabs: 4 unread on the first one and 1 under the bookings
  // make 5.
  await expect(unread(page)).toContainText('5')
  const highlighted = main(page).getByRole('button', { name: 'Nepročitano' })
  await expect(highlighted).toHaveCount(4)
  await page.getByRole('tab', { name: 'Rezervacije' }).click()
  await expect(highlighted).toHaveCount(1)
  // Ten bookings are listed although one is highlighted, so notifications that have been read stay
  // in the list.
  await expect(main(page).getByRole('button', { name: /Rezerviran je teren/ })).toHaveCount(10)

  await page.getByRole('button', { name: 'Označi sve pročitanim' }).click()
  await expect(page.getByText('Sve su obavijesti označene pročitanima')).toBeVisible()
  await expect(unread(page)).toBeHidden()
  await expect(highlighted).toHaveCount(0)
  await page.getByRole('tab', { name: 'Sve' }).click()
  // Waits for a row first, because a list that is still loading has no highlighted rows either.
  await expect(main(page).getByRole('button', { name: /Krov nad terenom/ })).toBeVisible()
  await expect(highlighted).toHaveCount(0)
})

test('a member who only has notifications of bookings can mark them as read', async ({ page }) => {
  await signIn(page, 'member@example.com')
  // Answers just the requests that exclude types with an empty list. Those for bookings still
  // reach the server, so the member seems to have no other notifications.
  await page.route(/v2\/notification\?.*filter\[-type\]/, route => route.fulfill({ json: { data: [], meta: { total: 0, last_page: 1 } } }))
  await page.goto('/notification')
  await expect(main(page).getByRole('button', { name: /Rezerviran je teren/ }).first()).toBeVisible()
  await page.getByRole('button', { name: 'Označi sve pročitanim' }).click()
  await expect(unread(page)).toBeHidden()
})

test('a member types the next message on a phone while one is sent, and it doesn’t repeat the first', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/messages/103')
  const text = page.getByPlaceholder('Upiši poruku')
  const release = await holdRequests(page, '**/message')
  await text.fill('Bok ')
  await page.getByRole('button', { name: 'Pošalji' }).click()

  // A phone's keyboard composes each word, and finishes it with a space.
  const keyboard = await page.context().newCDPSession(page)
  // These protocol commands work in Chromium only. They leave the four letters as an unfinished
  // word behind “Bok ”, which fill() can't do because it sets the value in one step.
  await keyboard.send('Input.imeSetComposition', { text: 'Stiž', selectionStart: 4, selectionEnd: 4 })
  await expect(text).toHaveValue('Bok Stiž')
  // The wait starts before the release, since the messages may be requested again immediately.
  // Checking for GET keeps the held POST from satisfying it.
  const reloaded = page.waitForRequest(request => request.method() === 'GET' && request.url().includes('/message'))
  release()
  await reloaded
  // Finishing the word replaces “Stiž” with “Stižem ”. The sent “Bok ” must be gone by then, even
  // though it was sent while the word was still being composed.
  await keyboard.send('Input.insertText', { text: 'Stižem ' })
  await expect(text).toHaveValue('Stižem ')
})

test('a notification opens its page, another site, or nothing', async ({ page, context }) => {
  // The route belongs to the context because the new tab is a different page, which a route of the
  // first page would not cover.
  await context.route('https://www.example.com/**', route => route.fulfill({ body: 'Večera' }))
  await signIn(page, 'member@example.com')
  await page.goto('/notification')
  // Safari blocks a window that opens after the response.
  const release = await holdRequests(page, '**/v2/notification/*')
  // Listening and clicking start together, so the popup can't be missed. The request is still held
  // here, which proves that the tab opens without waiting for the response.
  const [newTab] = await Promise.all([page.waitForEvent('popup'), main(page).getByRole('button', { name: /Klupska večera/ }).click()])
  await expect(newTab).toHaveURL('https://www.example.com/vecera')
  release()
  await expect(page.getByRole('button', { name: 'Označi sve pročitanim' })).toBeEnabled()
  await main(page).getByRole('button', { name: /Zbog kiše/ }).click()
  // A notification without a target stays on the page and adds no more than an empty fragment to
  // the address.
  await expect(page).toHaveURL('/notification#')
  await main(page).getByRole('button', { name: /Dodan si u rezervaciju/ }).click()
  await expect(page).toHaveURL('/reservation')
})

test('a member turns off a type of notification; the checkbox is reset when saving fails', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/notification/edit')
  const messages = page.getByRole('checkbox', { name: 'Nove poruke' })
  await expect(page.getByRole('checkbox')).toHaveCount(6)
  await page.getByText('Nove poruke').click()
  await expect(messages).not.toBeChecked()
  // After reloading, the checkbox shows what the server has stored and not just what was clicked.
  await page.reload()
  await expect(messages).not.toBeChecked()

  await page.route('**/v2/notifications', route => route.abort())
  await page.getByText('Nove poruke').click()
  await expect(page.getByText('Došlo je do greške, pokušajte ponovno')).toBeVisible()
  // The click would have ticked the box. Since saving failed, it has to return to the stored
  // state, which is unticked.
  await expect(messages).not.toBeChecked()
})

test('an administrator sends a message and a notification to the members selected by a filter', async ({ page, browser, baseURL }) => {
  await signIn(page, 'admin@example.com')
  await page.goto('/en/messages/new')
  await page.getByRole('button', { name: 'User groups' }).click()
  await page.getByRole('button', { name: 'Applicant', exact: true }).click()
  await expect(page.getByText('Users to whom the message is sent (2)')).toBeVisible()
  await page.getByLabel('Write the name of the group').fill('Welcome')
  await page.getByLabel('Write the text of the message').fill('The gate is open on Saturday')
  await page.getByRole('button', { name: 'Send' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click()
  await expect(page).toHaveURL(/\/en\/messages\/\d+$/)
  await expect(page.getByText('The gate is open on Saturday')).toBeVisible()

  await page.goto('/en/notification')
  await page.getByRole('link', { name: 'Send a notification' }).click()
  await page.getByRole('button', { name: 'Member', exact: true }).click()
  await page.getByRole('button', { name: 'Premium' }).click()
  await expect(page.getByText('Users to whom the message is sent (12)')).toBeVisible()
  // A second membership raises the number from 12 to 30, so the filter takes members who have
  // either of them. Requiring both could never give more than 12.
  await page.getByRole('button', { name: 'Godišnja' }).click()
  await expect(page.getByText('Users to whom the message is sent (30)')).toBeVisible()
  await page.getByLabel('Write the text of the message').fill('Court 2 is closed')
  await page.getByRole('button', { name: 'Send' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click()
  await expect(page.getByText('The notification was successfully sent')).toBeVisible()
  await expect(page.getByLabel('Write the text of the message')).toHaveValue('')

  const member = await openAs(browser, baseURL, 'member@example.com', '/')
  await expect(main(member).getByRole('button', { name: /Court 2 is closed/ })).toBeVisible()
})

test('a member sends a message once when the response is lost, and can send the same text again', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/messages')
  await main(page).getByRole('link', { name: /Ines Habulin/ }).last().click()
  const text = page.getByPlaceholder('Upiši poruku')
  const bubbles = page.getByRole('listitem').filter({ hasText: 'Može' })
  const sendMessage = async () => {
    await text.fill('Može')
    await page.getByRole('button', { name: 'Pošalji' }).click()
  }
  await sendMessage()
  await expect(bubbles).toHaveCount(1)
  await expect(text).toHaveValue('')

  // The end anchor leaves out addresses with a query, so the list of messages can still be loaded
  // while sending fails.
  const messages = /\/v2\/thread\/\d+\/message$/
  // This attempt never reaches the server. The conversation already contains an equal “Može”,
  // which must not be taken as proof that the new one has arrived.
  await page.route(messages, route => route.abort())
  await sendMessage()
  await expect(page.getByText('Došlo je do greške, pokušajte ponovno')).toBeVisible()
  await expect(text).toHaveValue('Može')
  await page.unroute(messages)
  // Here the server does receive and store the message, but the page sees a failed connection.
  await page.route(messages, async route => {
    await route.fetch()
    await route.abort()
  })
  // The text is not filled in again, because the failed attempt has left it in the field.
  await page.getByRole('button', { name: 'Pošalji' }).click()
  await expect(text).toHaveValue('')
  // One bubble is from the first message and one from the lost response. A third would mean that
  // the page had sent the text again.
  await expect(bubbles).toHaveCount(2)
})

test('a member sees their sent message at once, although the messages can’t be loaded again', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/messages')
  await main(page).getByRole('link', { name: /Ines Habulin/ }).last().click()
  // The list is blocked from the moment of sending, because the conversation has to load normally
  // first. Waiting for the inner route before continuing lets no reload slip through, so the
  // bubble can't come from a fresh list.
  await page.route(/\/message$/, async route => {
    await page.route(/\/message\?/, request => request.abort())
    await route.continue()
  })
  await page.getByPlaceholder('Upiši poruku').fill('Može')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: 'Može' })).toBeInViewport()
})
