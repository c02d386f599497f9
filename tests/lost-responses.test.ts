/*
 * Loses the answer to a request that stores or changes something, and checks that the page finds
 * out the outcome instead of repeating the action. Each test arms loseResponse before the click
 * that sends the request, waits for the checking message, calls the returned function and then
 * expects the usual success text. Afterwards the API or the page shows that nothing was stored
 * twice or left behind.
 */
import { apiClient, expect, loseResponse, signIn, signInAdminInCroatian, test } from './app'

const checkingMessage = 'Nije stigao odgovor. Provjeravamo je li spremljeno.'

test('a member joins a league although the response is lost, and can leave it again', async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/liga')
  await page.getByRole('link', { name: /ELO ljestvica/ }).click()
  const reconnect = await loseResponse(page, /\/v2\/league\/\d+\/user/)
  await page.getByRole('button', { name: 'Prijavi se' }).click()
  await expect(page.getByText(checkingMessage)).toBeVisible()
  // While the outcome is unknown the page must not claim success, otherwise the same check after
  // reconnecting would prove nothing.
  await expect(page.getByText('Prijavljeni ste u ligu')).toBeHidden()
  await reconnect()
  await expect(page.getByText('Prijavljeni ste u ligu')).toBeVisible()
  await expect(page.getByText(checkingMessage)).toBeHidden()

  await page.getByRole('button', { name: 'Odjavi se' }).click()
  await expect(page.getByText('Uspješno ste se odjavili iz lige')).toBeVisible()
  const id = /\d+(?=\D*$)/.exec(page.url())![0]
  const { players } = await (await apiClient(page))('GET', `league/${id}?include=players`)
  expect(players.map((team: { id: number }) => team.id)).not.toContain(6)
})

test('an administrator creates one league although the response is lost, and cannot go back in the wizard until it is saved', async ({ page }) => {
  await signInAdminInCroatian(page)
  await page.goto('/liga/select')
  await page.getByRole('link', { name: /Liga — ELO/ }).click()
  await page.getByLabel('Naziv lige').fill('Liga na lošoj vezi')
  await page.getByRole('button', { name: 'Dalje' }).click()
  await page.getByRole('button', { name: 'Parovi' }).click()
  await page.getByRole('button', { name: 'Dalje' }).click()
  // The glob has to match the whole address, so requests for the list, which carry a query, are
  // not affected.
  const reconnect = await loseResponse(page, '**/v2/league')
  await page.getByRole('button', { name: 'Spremi ligu' }).click()
  await expect(page.getByText(checkingMessage)).toBeVisible()
  // Going back and saving again could create a second league while the first may already be
  // stored.
  await expect(page.getByRole('button', { name: 'Nazad' })).toBeDisabled()
  await reconnect()
  await expect(page.getByText('Uspješno ste spremili novu ligu')).toBeVisible()
  const leagues = (await (await apiClient(page))('GET', 'league?filter[club]=1&limit=100')).data
  expect(leagues.filter(({ name }: { name: string }) => name === 'Liga na lošoj vezi')).toHaveLength(1)
})

test('a document whose response is lost is stored once', async ({ page }) => {
  await signInAdminInCroatian(page)
  const { data: [league] } = await (await apiClient(page))('GET', 'league?filter[club]=1&filter[status]=4&limit=1')
  await page.goto(`/liga/${league.id}/edit`)
  await page.getByLabel('Unesi dokument').setInputFiles({ name: 'raspored.txt', mimeType: 'text/plain', buffer: Buffer.from('x') })
  const reconnect = await loseResponse(page, '**/document')
  await page.getByRole('button', { name: 'Spremi dokument' }).click()
  await expect(page.getByText(checkingMessage)).toBeVisible()
  await reconnect()
  await expect(page.getByText('Uspješno ste dodali dokument')).toBeVisible()
  // A count of one fails both when the upload was lost and when it was repeated.
  await expect(page.getByText('raspored.txt')).toHaveCount(1)
})
