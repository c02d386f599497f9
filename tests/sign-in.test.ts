/*
 * Covers how users get in and out of the application: registration, password, mailed and social
 * links, expired sign-ins, sign-out in another window, and the choice of a club. Where the form
 * itself isn't the subject, signIn from ./app prepares the browser, while signInAs goes through
 * the visible form. Lost or refused answers are simulated with routes, which have to be in place
 * before the request they change. The tests about expiry share expiringSignIn, which refuses the
 * tokens it has been told about and lets a newer one pass.
 */
import type { BrowserContext, Page } from '@playwright/test'
import { expect, holdRequests, requestToken, signIn, test } from './app'

/** The address of another club, or of "app", which has no club. */
const at = (host: string, baseURL: string) => baseURL.replace('localhost', `${host}.localhost`)

test('a visitor registers with a photo and gets to the club’s home page', async ({ page, baseURL }) => {
  await page.goto(`${at('uvala', baseURL!)}/login`)
  await page.getByRole('tab', { name: 'Registracija' }).click()
  const register = page.getByRole('button', { name: 'Registriraj se' })
  // Sends the empty form, to see the message of a field and the summary.
  await register.click()
  await expect(page.getByText('Polje Prezime je obavezno')).toBeVisible()
  // The dot after the dash requires at least one character, so a summary without a reason fails.
  await expect(page.getByText(/^Došlo je do greške - ./)).toBeVisible()

  await page.locator('#fileinput').setInputFiles('public/cup.jpg')
  // The chosen picture is still to be saved, which blocks the registration.
  await expect(register).toBeDisabled()
  await page.getByRole('button', { name: 'Spremi sliku' }).click()
  await page.getByLabel('Ime', { exact: true }).fill('Đurđica')
  await page.getByLabel('Prezime').fill('Žanić')
  await page.getByText('Žena').click()
  // A no-break space in front and a space at the end, as copied text may have. Filling the next
  // field takes the focus away, and only then is the trimmed address compared.
  await page.getByLabel('E-mail adresa').fill('\u00a0djurdjica@example.com ')
  await page.getByLabel('Datum rođenja').fill('1990-02-28')
  await expect(page.getByLabel('E-mail adresa')).toHaveValue('djurdjica@example.com')
  await page.getByLabel('Mjesto').fill('Osijek')
  await page.getByLabel('Broj mobitela').fill('091 555 0123')
  await page.getByLabel('Lozinka', { exact: true }).fill('long enough')
  await page.getByLabel('Ponovi lozinku').fill('another one')
  await page.getByText('Prihvaćam').click({ position: { x: 10, y: 10 } })
  await register.click()
  await expect(page.getByText('Potvrda Lozinka ne odgovara')).toBeVisible()
  await page.getByLabel('Ponovi lozinku').fill('long enough')
  // The back end creates the account, but the response is lost. A retry signs the user in.
  await page.route('**/v2/user', async route => {
    // Only browsers resolve the club's own host.
    await route.fetch({ url: route.request().url().replace('uvala.', '') })
    await route.abort()
  }, { times: 1 })
  await register.click()
  await expect(page.getByText('Došlo je do greške. Pokušajte ponovno.')).toBeVisible()
  // The route above was good for one request, so this one gets its answer.
  await register.click()

  // The host is left open, but the path has to be the root, without a language.
  await expect(page).toHaveURL(/\.localhost:\d+\/$/)
  await expect(page.getByRole('link', { name: 'Rezervacija terena' }).last()).toBeVisible()
  // The application keeps its state in this entry of the local storage. It is read after the home
  // page has appeared, when the user is known.
  const me = await page.evaluate(() => JSON.parse(localStorage.getItem('velmora')!).auth.user)
  expect(me).toMatchObject({ first_name: 'Đurđica', gender: 'F', birth_date: '1990-02-28', phone: '091 555 0123' })
  // The saved photo has replaced the placeholder picture.
  expect(me.image).not.toContain('user.svg')
})

test('a visitor changes the language, and the registration form keeps their input', async ({ page }) => {
  await page.goto('/login')
  await page.getByRole('tab', { name: 'Registracija' }).click()
  await page.getByLabel('Prezime').fill('Žanić')
  await page.getByRole('button', { name: 'Hrvatski' }).click()
  await page.getByRole('link', { name: 'English' }).click()
  // English has a prefix in the address, Croatian has none.
  await expect(page).toHaveURL('/en/login')
  await expect(page.getByRole('button', { name: 'English' })).toBeVisible()
  // The label is translated, but the field still holds what was typed before the switch.
  await expect(page.getByLabel('Surname')).toHaveValue('Žanić')
})

test('after a wrong password the e-mail stays, and the correct one opens the club in the user’s language', async ({ page }) => {
  await page.goto('/login')
  // Locators search anew on each use. These go by placeholder, so they still find the password
  // field when its type changes to text.
  const [email, password] = [page.getByPlaceholder('E-mail'), page.getByPlaceholder('Lozinka')]
  await email.fill('admin@example.com')
  await password.fill('password124')
  await password.press('Enter')
  await expect(page.getByText('Došlo je do greške. Provjerite pristupne podatke i pokušajte ponovno')).toBeVisible()
  await expect(password).toHaveValue('')
  await expect(email).toHaveValue('admin@example.com')

  await password.fill('password123')
  await page.getByRole('button', { name: 'Prikaži' }).click()
  await expect(password).toHaveAttribute('type', 'text')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  // The form was in Croatian. The prefix comes from the language of the account.
  await expect(page).toHaveURL('/en')
  await expect(page.getByText('Welcome to TK Jelenovac')).toBeVisible()
})

test('a user sets a new password with the mailed link', async ({ page, request }) => {
  await page.goto('/login')
  await page.getByPlaceholder('E-mail').fill('member@example.com')
  await page.getByRole('button', { name: 'Zaboravljena lozinka?' }).click()
  // The address typed for signing in is carried over to this form.
  await expect(page.getByLabel('E-mail adresa')).toHaveValue('member@example.com')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  await expect(page.getByRole('tab', { name: 'Prijava', selected: true })).toBeVisible()

  // The sample back end lists the mails it would have sent. The link is taken from the first one.
  const [{ link }] = await (await request.get('/sample/mails')).json()
  // Both calls enter the same data, so the link alone decides the result.
  const setPassword = async (address: string) => {
    await page.goto(address)
    await page.getByPlaceholder('E-mail').fill('member@example.com')
    await page.getByPlaceholder('Nova lozinka', { exact: true }).fill('a new one')
    await page.getByPlaceholder('Potvrda nove lozinke').fill('a new one')
    await page.getByRole('button', { name: 'Pošalji' }).click()
  }
  // A refused link comes first and must not spoil the valid one.
  await setPassword('/login/reset/wrong')
  await expect(page.getByText('Ova poveznica više ne vrijedi.')).toBeVisible()
  await setPassword(link)
  // Has to be awaited: 'Lozinka' also matches the placeholder 'Nova lozinka', so the steps below
  // could fill the form that is about to go.
  await expect(page.getByRole('tab', { name: 'Prijava', selected: true })).toBeVisible()

  await page.getByPlaceholder('E-mail').fill('member@example.com')
  await page.getByPlaceholder('Lozinka').fill('a new one')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page).toHaveURL('/')
})

test('a user who forgot their password can’t send an invalid e-mail address', async ({ page }) => {
  await page.goto('/login')
  await page.getByRole('button', { name: 'Zaboravljena lozinka?' }).click()
  const requests: string[] = []
  // Listens before the click, so no request is missed. Loading files doesn't count, as those
  // aren't POST requests.
  page.on('request', request => request.method() === 'POST' && requests.push(request.url()))
  await page.getByLabel('E-mail adresa').fill('marko')
  await page.getByRole('button', { name: 'Pošalji' }).click()
  // Once the field is marked as invalid, the form has dealt with the click, and the empty list
  // below means something.
  await expect(page.getByLabel('E-mail adresa')).toHaveAttribute('aria-invalid', 'true')
  expect(requests).toEqual([])
})

/**
 * Doesn't wait for the result. Callers check the address or the content that follows.
 */
const signInAs = async (page: Page, email: string) => {
  await page.getByPlaceholder('E-mail').fill(email)
  await page.getByPlaceholder('Lozinka').fill('password123')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
}

/** Returns a function that makes the back end refuse the browser's current token. */
async function expiringSignIn(context: BrowserContext) {
  // Shared by the route and the returned function. Tokens are added and not removed, so an expired
  // one stays refused, while the one from a new sign-in passes.
  const refused = new Set<string>()
  // Notifications are counted in the background. A refusal there would open the dialog before the save.
  await context.route(/\/v2\/(?!notification\/number)/, route => (refused.has(route.request().headers().authorization!) ? route.fulfill({ status: 401, json: { message: 'Unauthenticated' } }) : route.fallback()))
  // The cookie is read at the time of the call, so a later call refuses the token of a later
  // sign-in. It holds the encoded value of the whole authorization header, hence the decoding
  // before the comparison. Without the cookie this throws.
  return async () => refused.add(decodeURIComponent((await context.cookies()).find(({ name }) => name === 'auth._token.password_grant')!.value))
}

test('a user whose sign-in has expired signs in again in a dialog, and their changes are saved', async ({ page, context }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/6/edit')
  const city = page.getByLabel('Mjesto')
  await city.fill('Varaždinske Toplice')
  // On a wide screen, the dialogs are in the centre, where the loading indicator of a pending save appears.
  await page.setViewportSize({ width: 1280, height: 844 })
  const expire = await expiringSignIn(context)
  const save = page.getByRole('button', { name: 'Spremi izmjene' })
  const dialog = page.getByRole('dialog')

  await expire()
  // The save is refused and stays pending while the dialog is open. The steps up to the success
  // message happen during this one save.
  await save.click()
  await dialog.getByRole('button', { name: 'Zaboravljena lozinka?' }).click()
  await expect(page.getByText('E-mail s poveznicom za obnovu lozinke poslan je')).toBeVisible()
  await dialog.getByLabel('Lozinka').fill('password124')
  // The first attempt is answered with 429 and must not be reported as a wrong password. The same
  // password then reaches the back end and is refused there.
  await page.route('**/oauth/token', route => route.fulfill({ status: 429, json: { message: 'Too Many Attempts.' } }), { times: 1 })
  await dialog.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page.getByText('Došlo je do greške. Pokušajte ponovno.')).toBeVisible()
  await dialog.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page.getByText('Došlo je do greške. Provjerite pristupne podatke i pokušajte ponovno')).toBeVisible()
  await dialog.getByRole('button', { name: 'Odjavi se' }).click()
  // Declining to sign out leads back to the dialog, with the save still pending.
  await dialog.getByRole('button', { name: 'Ne', exact: true }).click()
  await dialog.getByLabel('Lozinka').fill('password123')
  await dialog.getByRole('button', { name: 'Prijavi se' }).click()
  // Nobody has pressed the save button again: the pending request was repeated with the new token.
  await expect(page.getByText('Uspješno ste spremili promjene')).toBeVisible()
  await expect(city).toHaveValue('Varaždinske Toplice')
  // After a reload, the value can come only from the back end, not from the form.
  await page.reload()
  await expect(city).toHaveValue('Varaždinske Toplice')

  // A user who signs out in the dialog returns to the same page after signing in.
  await expire()
  // Here loading a page meets the refusal, not a save.
  await page.goto('/player/6/reservation')
  await dialog.getByRole('button', { name: 'Odjavi se' }).click()
  await expect(page).toHaveURL(/\/login$/)
  await signInAs(page, 'member@example.com')
  await expect(page).toHaveURL(/\/player\/\d+\/reservation$/)
})

/**
 * Built files have a hash in their names, such as SignInAgain-[hash].js, so the pattern leaves
 * that part open.
 */
const dialogCode = /\/assets\/SignInAgain.*\.js/

test('after a release, an open page still asks for the password, also if another window’s sign-in has expired', async ({ page, context }) => {
  await signIn(page, 'member@example.com')
  // Not awaited yet: the wait has to start before the navigation that causes the response.
  const loaded = page.waitForResponse(dialogCode)
  await page.goto('/player/6/edit')
  // The headers arrive before the body. The route below may block the file only after the page has
  // received it completely.
  await (await loaded).finished()
  // As after a release that removed the old files: the dialog has to open from the code already
  // loaded.
  await page.route(dialogCode, route => route.fulfill({ status: 404 }))
  const expire = await expiringSignIn(context)
  await page.getByLabel('Mjesto').fill('Varaždinske Toplice')
  await expire()
  // Stands for another window: the cookie gets a new token, while the open page and its input
  // stay.
  await signIn(page, 'member@example.com')
  // Now the newer token is refused as well, so taking it over from the cookie doesn't help and the
  // page has to ask.
  await expire()
  await page.getByRole('button', { name: 'Spremi izmjene' }).click()
  await page.getByRole('dialog').getByLabel('Lozinka').fill('password123')
  await page.getByRole('dialog').getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page.getByText('Uspješno ste spremili promjene')).toBeVisible()
})

test('if the code of the sign-in dialog is missing, the save fails, and the page offers to reload and keeps its input', async ({ page, context }) => {
  await signIn(page, 'member@example.com')
  let loads = 0
  // In place before the page opens, so the early load of the dialog fails too.
  await page.route(dialogCode, route => {
    loads++
    return route.fulfill({ status: 404 })
  })
  await page.goto('/player/6/edit')
  const expire = await expiringSignIn(context)
  await page.getByLabel('Mjesto').fill('Varaždinske Toplice')
  await expire()
  const save = page.getByRole('button', { name: 'Spremi izmjene' })
  await save.click()
  // Several loads fail, but the notice appears once.
  await expect(page.getByText('Ovaj dio aplikacije nije učitan.')).toHaveCount(1)
  await expect(page.getByText('Došlo je do greške, pokušajte ponovno')).toBeVisible()
  // The save has ended with an error and isn't left waiting for a dialog that can't open.
  await expect(save).toBeEnabled()
  await expect(page.getByLabel('Mjesto')).toHaveValue('Varaždinske Toplice')
  // The early load and the one for the save. The browser may repeat each.
  expect(loads).toBeLessThanOrEqual(4)
})

test('the application starts without waiting for a slow response, and signs the user in when it arrives', async ({ page }) => {
  // Holds back the answer about the user until release is called.
  const release = await holdRequests(page, '**/v2/me')
  await signIn(page, 'member@example.com')
  await page.goto('/messages')
  // Without an answer, the application treats the visitor as signed out and doesn't stay blank.
  await expect(page).toHaveURL(/\/login$/)
  release()
  // The page that was first asked for opens without another step by the user.
  await expect(page).toHaveURL(/\/messages$/)
})

test('a user stays signed in until they close the page if the browser blocks site data', async ({ page }) => {
  // Runs before the page's own scripts on each load, so the application finds the storage blocked
  // from the start.
  await page.addInitScript(() => {
    const refuse = () => { throw new DOMException('denied', 'SecurityError') }
    for (const area of ['localStorage', 'sessionStorage']) Object.defineProperty(window, area, { get: refuse })
    // Cookies don't throw as the storage does: writing has no effect and reading gives an empty
    // string.
    Object.defineProperty(document, 'cookie', { get: () => '', set: () => undefined })
  })
  await page.goto('/login')
  await signInAs(page, 'member@example.com')
  // Follows a link, because loading a new address would discard the sign-in, which is now only in
  // memory.
  await page.getByRole('main').getByRole('link', { name: 'Rezervacija terena' }).click()
  await expect(page.getByText('Teren 1').first()).toBeVisible()
  await page.getByRole('button', { name: /Marko/ }).click()
  await expect(page.getByRole('dialog').getByText('45,00 €')).toBeVisible()
})

test('a user signs out in one window and in as another user, and the other window follows', async ({ page, context }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/messages')
  // A page of the same context shares cookies and storage, like a second window of one browser.
  const other = await context.newPage()
  await other.goto('/')
  await other.getByRole('button', { name: /Marko/ }).click()
  await other.getByRole('button', { name: 'Odjavi se' }).click()
  // Nothing was done in this window. It learns of the sign-out from the other one.
  await expect(page).toHaveURL(/\/login$/)
  await signInAs(other, 'other@example.com')
  await expect(other).toHaveURL('/de')
  // The first window returns to its own page, but in the language of the new user.
  await expect(page).toHaveURL('/de/messages')
  const user = () => page.evaluate(() => JSON.parse(localStorage.getItem('velmora')!).auth.user.email)
  // Polls, as the stored user may change later than the address.
  await expect.poll(user).toBe('other@example.com')
  await expect(page.getByRole('navigation').first()).not.toContainText('Marko')
})

test('a user signs out, and a page that the browser restores from memory asks to sign in', async ({ page, context, baseURL }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/player/6/edit')
  await page.getByLabel('Adresa').fill('Lipova 3')
  // Changes the cookie without telling the page, as if the user had signed out elsewhere. The page
  // takes 'false' as signed out.
  await context.addCookies([{ name: 'auth._token.password_grant', value: 'false', url: baseURL }])
  // With persisted set, this is the event that browsers send when they restore a page from memory.
  // Sending it directly spares the test from depending on the browser's cache.
  await page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })))
  await expect(page).toHaveURL('/login')
  await expect(page.getByText('Marko')).toHaveCount(0)
})

test('a sign-in link for another account asks before it replaces the signed-in user', async ({ page }) => {
  const { token } = await requestToken(page, 'other@example.com')
  await signIn(page, 'member@example.com')
  const open = async (choice: string) => {
    await page.goto(`/login/social?token=${encodeURIComponent(token)}`)
    await expect(page.getByRole('dialog')).toContainText('Prijavljeni ste kao Marko')
    await page.getByRole('button', { name: choice, exact: true }).click()
    await expect(page).toHaveURL('/')
  }
  // Declining comes first, because the dialog names Marko: after 'Da', he would no longer be
  // signed in.
  await open('Ne')
  await expect(page.getByRole('button', { name: /Marko/ })).toBeVisible()
  await open('Da')
  await expect(page.getByRole('button', { name: /Marko/ })).toBeHidden()
})

test('a social sign-in is cancelled, connected to an account, or opens the club', async ({ page }) => {
  const start = '/v2/login/facebook?club=1'
  await page.goto(start)
  await page.getByRole('link', { name: 'Cancel' }).click()
  // Accepts the message in Croatian or English.
  await expect(page.getByText(/prekinuta|cancelled/)).toBeVisible()

  await page.goto(start)
  await page.getByRole('link', { name: /has none yet/ }).click()
  // The profile has no account yet, so the user connects it with an existing one by signing in to
  // that.
  await page.getByRole('tab', { name: 'Poveži' }).click()
  await page.getByPlaceholder('E-mail').fill('cashier@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  await page.getByRole('button', { name: 'Prijavi se i poveži' }).click()
  await expect(page).toHaveURL('/')
  // Cookies and storage are both emptied, so that the next sign-in can come only from the social
  // profile.
  await page.context().clearCookies()
  await page.evaluate(() => localStorage.clear())

  // The social profile now signs in the account that it was connected with.
  await page.goto(start)
  await page.getByRole('link', { name: /has an account/ }).click()
  await expect(page).toHaveURL('/')
  await expect(page.getByText('Sretan rođendan')).toBeVisible()
  // The address with the token must not remain in the history, where going back would open it
  // again.
  await page.goBack()
  expect(page.url()).not.toContain('token')

  // A refused token leads to the home page with an error, not to an empty page.
  await page.goto('/login/social?token=refused')
  await expect(page).toHaveURL('/')
  await expect(page.getByText('Došlo je do greške. Pokušajte ponovno.')).toBeVisible()
})

// Makes one test for each pair of account and card heading.
for (const [who, card] of [['applicant', 'Članstvo u klubu'], ['blocked', 'Blokirani ste!']] as const) {
  test(`${who}@ sees a card instead of the home page`, async ({ page }) => {
    await signIn(page, `${who}@example.com`)
    await page.goto('/')
    await expect(page.getByRole('heading', { name: card })).toBeVisible()
    // The number may contain digits and a leading plus, but no spaces or dashes.
    await expect(page.getByRole('link', { name: 'Nazovi' })).toHaveAttribute('href', /^tel:\+?\d+$/)
    await expect(page.getByRole('link', { name: 'Igrači' })).toBeHidden()
  })
}

test('a new user applies for membership and sees that the club has to confirm it', async ({ page }) => {
  await signIn(page, 'newcomer@example.com')
  await page.goto('/')
  await page.getByRole('button', { name: 'Pošalji zahtjev za članstvo' }).click()
  // The same card that applicant@ gets in the test above.
  await expect(page.getByRole('heading', { name: 'Članstvo u klubu' })).toBeVisible()
})

test('a user without a club selects one after signing in', async ({ page, baseURL }) => {
  await page.goto(`${at('app', baseURL!)}/login`)
  await page.getByPlaceholder('E-mail').fill('newcomer@example.com')
  await page.getByPlaceholder('Lozinka').fill('password123')
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page).toHaveURL(/\/login\/club$/)
  await page.getByPlaceholder('Pronađi klub...').fill('drava')
  // Waits for the filter, so that the click below meets the shortened list.
  await expect(page.getByRole('button', { name: /^TK/ })).toHaveCount(0)
  await page.getByRole('button', { name: /Drava Open/ }).click()
  // Compares just the beginning, so the path after the club's host doesn't matter.
  await expect(page).toHaveURL(new RegExp(`^${at('drava', baseURL!)}`))
})
