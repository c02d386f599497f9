/*
 * Checks that nothing can be changed or lost while a save is under way. Two tables, screens and
 * dateScreens, hold functions that sign in, open a form, fill it in and return its locators, and a
 * loop turns each entry into a test. For the first table, the requests of the save are held so
 * that the controls can be examined in the meantime. For the second, part of a date is deleted and
 * the save must be refused. The last test borrows a screen from the first table to hold a save
 * while another page fails to load.
 */
import type { Locator, Page } from '@playwright/test'
import { apiClient, expect, holdRequests, signIn, signInAdminInCroatian, test } from './app'

/**
 * Dialogs can lie on top of each other, and the last one in the page is taken to be the one opened
 * most recently.
 */
const dialog = (page: Page) => page.getByRole('dialog').last()
/**
 * Exact matching applies to plain strings only; a regular expression decides for itself. first()
 * permits several matches, such as a button repeated on each row.
 */
const button = (parent: Page | Locator, name: string | RegExp) => parent.getByRole('button', { name, exact: true }).first()

const courtDay = (daysAhead: number) => {
  const day = new Date()
  // Days past either end of a month roll over: one day after 30 April gives 1 May. Negative
  // numbers go into the past.
  day.setDate(day.getDate() + daysAhead)
  return `/courts/1/${day.toLocaleDateString('sv')}`
}

async function openSlot(page: Page, daysAhead: number, player: string, action: string) {
  await page.goto(courtDay(daysAhead))
  // Narrows the search to the player's own slot first, as other slots of the day can offer the
  // same action.
  await button(page.locator('.slot-box', { hasText: player }), action).click()
}

/** Opens the page of a league or tournament of this name. */
async function openCompetition(page: Page, type: 'league' | 'tournament', name: string, path = '') {
  await signIn(page, 'organiser@example.com')
  // The API client uses the same account as the browser, so both see the same competitions.
  const { data } = await (await apiClient(page, 'organiser@example.com'))('GET', `${type}?filter[club]=1&limit=100`)
  // The paths differ from the API's names: league becomes liga, and tournament becomes cup. A name
  // that isn't among the first 100 throws here.
  await page.goto(`/${type === 'league' ? 'liga' : 'cup'}/${data.find((one: { name: string }) => one.name === name).id}${path}`)
}

/** Each function opens a screen and fills it in. Returns the save button and the controls that must be locked during the save. */
const screens: Record<string, (page: Page) => Promise<[save: Locator, ...inputs: Locator[]]>> = {
  async 'a selection of bookings'(page) {
    await signIn(page, 'member@example.com')
    await page.goto('/player/6/reservation')
    await page.getByRole('checkbox').last().check()
    await button(page, /Obriši/).click()
    // The first checkbox lies behind the confirmation dialog and has to be locked as well, or the
    // selection could change after it was confirmed.
    return [button(dialog(page), 'Da'), button(page, 'Označi sve'), page.getByRole('checkbox').first()]
  },
  async 'a report on a pupil'(page) {
    await signIn(page, 'trainer@example.com')
    await page.goto('/school/200001#2')
    await button(page.locator('.training').first(), /Katja Bukvić/).click()
    return [button(page, 'Spremi'), page.getByLabel('Opis').first(), button(page, 'Dodaj'), button(page, '5'), button(page, 'Kopiraj zadnji izvještaj')]
  },
  async 'a booking that a cashier charges'(page) {
    await signIn(page, 'cashier@example.com')
    await openSlot(page, -1, 'Luka Žagar', 'Naplati')
    await button(page, 'Razdijeli račun').click()
    // The save button goes on with an amount, and the digit in the pattern tells it from a plain
    // "Naplati".
    return [button(page, /^Naplati\s\d/), button(page, 'Jedan platitelj'), button(page, 'Akontacija'), page.getByLabel('Napomena')]
  },
  async 'a booking that its player pays'(page) {
    await signIn(page, 'member@example.com')
    await openSlot(page, 1, 'Dražen Turković', 'Plati')
    return [button(dialog(page), /^Plati\s\d/), button(dialog(page), 'Plati sve'), dialog(page).getByLabel('Napomena')]
  },
  async 'a player to block'(page) {
    await signIn(page, 'cashier@example.com')
    await openSlot(page, -3, 'Marko Lisičar', 'Blokiraj')
    await button(page.locator('.line', { hasText: 'Marko Lisičar' }), /Odaberi/).click()
    return [button(page, 'Blokiraj'), page.getByRole('textbox'), button(page, 'Umetni gotov tekst'), button(page, /Ukloni/)]
  },
  async 'a proposal of court times in a conversation'(page) {
    await signIn(page, 'member@example.com')
    // The conversation is looked up by its players, because its id isn't known beforehand.
    const { data: [thread] } = await (await apiClient(page, 'member@example.com'))('GET', 'thread?filter[players_exact]=6,28')
    await page.goto(`/messages/${thread.id}`)
    await button(page, 'Predloži termine').click()
    await button(dialog(page), 'Sljedeći dan').click()
    await button(dialog(page).locator('section', { hasText: 'Teren 1' }), /Predloži termine/).click()
    await dialog(page).locator('button[aria-pressed]').first().click()
    await button(dialog(page), 'Dodaj termin').click()
    await button(dialog(page), 'Dalje').click()
    // The proposed time is itself a button in the last step, so it has to be locked along with the
    // form.
    return [button(dialog(page), 'Pošalji'), button(dialog(page), /Teren 1/)]
  },
  async 'a court for a match'(page) {
    await signIn(page, 'member@example.com')
    await page.goto('/courts/reservation')
    await button(page, 'Sljedeći dan').click()
    await button(page.locator('section', { hasText: 'Teren 1' }), /Rezerviraj/).click()
    await dialog(page).locator('button[aria-pressed]').first().click()
    // The second control belongs to the page under the dialog: another court must not be picked
    // while this one is being saved.
    return [button(dialog(page), 'Dodaj termin'), button(page.locator('section', { hasText: 'Teren 1' }), /Rezerviraj/)]
  },
  async 'the competitors of a private league'(page) {
    await openCompetition(page, 'league', 'Mala liga', '/privat')
    await page.getByRole('checkbox').first().check()
    // One competitor is checked so that there is a change to save, and another is tested for the
    // lock.
    return [button(page, /^Spremi/), page.getByRole('checkbox').last()]
  },
  async 'the competitors of a private tournament'(page) {
    await openCompetition(page, 'tournament', 'Masters kluba', '/privat')
    await page.getByRole('checkbox').first().check()
    return [button(page, /^Spremi/), page.getByRole('checkbox').last()]
  },
  async 'a match of a league'(page) {
    await openCompetition(page, 'league', 'Klupska liga')
    await button(page, 'Prikaži mečeve').click()
    await button(page, 'Opcije meča').click()
    return [button(dialog(page), 'Potvrdi'), button(dialog(page), /^Predaja:/)]
  },
  async 'a match of a tournament'(page) {
    await openCompetition(page, 'tournament', 'Klupski kup')
    await button(page, 'Dalje').click()
    await button(page, 'Opcije meča').click()
    return [button(dialog(page), 'Spremi'), button(dialog(page), 'Regularan meč')]
  },
  async 'a rating of a player'(page) {
    await signIn(page, 'member@example.com')
    await page.goto('/player/12')
    await page.getByRole('link', { name: 'Prvi profiliraj igrača' }).click()
    await page.getByLabel('Servis').fill('80')
    return [button(page, 'Profiliraj'), page.getByLabel('Servis'), page.getByLabel('Brzina')]
  },
  async 'the score at which a broadcast begins'(page) {
    await signIn(page, 'organiser@example.com')
    const { data } = await (await apiClient(page, 'organiser@example.com'))('GET', 'reservation?filter[player]=6&limit=100')
    // Takes the first booking that has a match attached; without one among the 100 this throws.
    await page.goto(`/live/${data.find(({ game }: { game: object | null }) => game).game.id}`)
    return [button(page, 'Započni prijenos'), button(page, '+1')]
  },
  async 'a notification to members'(page) {
    await signInAdminInCroatian(page)
    await page.goto('/notification/message')
    await page.getByLabel('Napiši tekst poruke').fill('Vidimo se!')
    await button(page, 'Pošalji').click()
    return [button(dialog(page), 'Da'), button(page, 'Kandidat'), page.getByLabel('Napiši tekst poruke')]
  },
}

/**
 * True if the control can still be used. The :disabled selector includes fields inside a disabled
 * fieldset, and closest finds inert on the element or anything around it, such as a page behind a
 * dialog. It reads the state once, without waiting.
 */
const takesInput = (control: Locator) => control.first().evaluate(element => !element.matches(':disabled') && !element.closest('[inert]'))

// Runs while the file is loaded and registers one test per entry, with the key as the start of its
// title.
for (const [screen, open] of Object.entries(screens)) {
  test(`${screen} can't be changed while it is saved`, async ({ page }) => {
    const [save, ...inputs] = await open(page)
    // A save button that is already disabled would make the checks below meaningless.
    await expect(save).toBeEnabled()
    // Comes after the screen has loaded its own data and before the click, so what is held is the
    // save.
    await holdRequests(page, '**/v2/**')
    await save.click()
    // The lock appears only after the page has redrawn, hence the polling. The locator's text
    // serves as the message, so a failure names the control that stayed open.
    for (const input of inputs) await expect.poll(() => takesInput(input), String(input)).toBe(false)
  })
}

test('a second submit doesn’t unlock a form that is being saved', async ({ page }) => {
  await signInAdminInCroatian(page)
  await page.goto('/player/6/payments')
  await button(page, /Uplata/).click()
  const amount = dialog(page).getByLabel('Uplata')
  await amount.fill('12')
  await holdRequests(page, '**/v2/**')
  // Both submits are fired in one call inside the browser, before the page can redraw and block
  // the second. requestSubmit raises the submit event, which a plain submit() would skip.
  await dialog(page).locator('form').evaluate((form: HTMLFormElement) => [1, 2].forEach(() => form.requestSubmit()))
  // Once the spinner shows, the save has begun, so a single reading of the field is enough.
  await expect(dialog(page).locator('.is-loading')).toBeVisible()
  expect(await takesInput(amount)).toBe(false)
})

/** Screens with a prefilled date, and the buttons that must show an error instead while the date is incomplete. */
const dateScreens: Record<string, (page: Page) => Promise<[date: Locator, ...save: Locator[]]>> = {
  async 'a member’s profile'(page) {
    await signIn(page, 'member@example.com')
    await page.goto('/player/6/edit')
    await page.getByLabel('Adresa').fill('Lipova 3')
    return [page.getByLabel('Datum rođenja'), button(page, 'Spremi izmjene')]
  },
  async 'the settings of a tournament'(page) {
    await openCompetition(page, 'tournament', 'Klupski kup', '/edit')
    await page.getByLabel('Naziv turnira').fill('Klupski turnir')
    // Both buttons save the form, so neither may get past an incomplete date.
    return [page.getByLabel('Kraj turnira'), button(page, 'Spremi izmjene'), button(page, 'Završi turnir')]
  },
  async 'a new league'(page) {
    await signIn(page, 'organiser@example.com')
    await page.goto('/liga/new')
    await page.getByLabel('Naziv lige').fill('Nova liga')
    await button(page, 'Dalje').click()
    // The date is on the second step. Going on and going back to step 1 must both be refused.
    return [page.getByLabel('Rok za završetak lige'), page.locator('.page-foot .is-primary'), button(page, /^1\. /)]
  },
}

for (const [screen, open] of Object.entries(dateScreens)) {
  test(`a user deletes a part of a date in ${screen}, and it is refused until the date is complete`, async ({ page }) => {
    const [date, ...buttons] = await open(page)
    // Day and month are both 11, so typing 11 restores the date whichever of the two the browser
    // puts first.
    await date.fill('2001-11-11')
    // Collects the address of each PUT request during the test; the list must still be empty at
    // the end.
    const changes: string[] = []
    page.on('request', request => request.method() === 'PUT' && changes.push(request.url()))
    const error = page.getByText('Datum je nepotpun ili ne postoji')
    for (const save of buttons) {
      // Leaving the field and entering it again puts the cursor on its first part, so Delete
      // clears that part alone. Without this, the second round would start where the first one
      // stopped typing.
      await date.blur()
      await date.focus()
      await page.keyboard.press('Delete')
      await save.click()
      await expect(error).toBeVisible()
      // The refusal has to bring the focus back to the date, and the typing that follows relies on
      // it.
      await expect(date).toBeFocused()
      await page.keyboard.type('11')
      await expect(date).toHaveValue('2001-11-11')
      await expect(error).toBeHidden()
    }
    expect(changes).toEqual([])
  })
}

test('a page that a new release has replaced loads only when the pending save has ended', async ({ page }) => {
  const asked: string[] = []
  // Hears the browser's own dialogs, such as the question before leaving a page, not those drawn
  // by the application. With a listener in place each one has to be answered, or the page would
  // hang.
  page.on('dialog', question => {
    asked.push(question.type())
    question.dismiss()
  })
  // Makes the script of the info page fail to load, as if it no longer existed on the server.
  await page.route('**/assets/info-*.js', route => route.abort())
  const [save] = await screens['a rating of a player']!(page)
  // Holds the save until release is called, so the broken page is opened while it is pending.
  const release = await holdRequests(page, '**/v2/**')
  await save.click()
  await button(page, 'Izbornik').click()
  await dialog(page).getByRole('link', { name: 'O aplikaciji' }).click()
  const retry = page.getByRole('alert').getByRole('button')
  // The retry button keeps showing that it is busy for as long as the save is held.
  await expect(retry).toHaveClass(/is-loading/)
  release()
  await expect(page.getByText('Uspješno ste profilirali igrača')).toBeVisible()
  // The script must be available again before the retry, which can then open the page.
  await page.unroute('**/assets/info-*.js')
  await retry.click()
  await expect(page.getByRole('heading', { name: 'O aplikaciji' })).toBeVisible()
  // No question about leaving may appear, because nothing was left unsaved when the page loaded.
  expect(asked).toEqual([])
})
