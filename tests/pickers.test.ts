/*
 * Builds a variant of the application with an extra page for the member pickers, serves it from a
 * preview server and tests the pickers in the browser. The page is a string that a Vite plug-in
 * appends to the router's page list during the build, so the source on disk stays unchanged. The
 * build and the server belong to a worker, and the tests in it share them; each test signs in and
 * opens the page anew.
 */
import { build, preview, type InlineConfig } from 'vite'
import { expect, signIn, test as base } from './app'

// A page of its own holds the pickers, in a build that only this test sees.
const page = `
pages.push(pageAt('../pages/pickers.vue', async () => {
  const [{ h }, { openDialog }, { default: MembersSearch }, { default: ModalMembersAll }] = await Promise.all([
    import('vue'), import('@/composables/useDialog'),
    import('@/components/Members/MembersSearch.vue'), import('@/components/Members/ModalMembersAll.vue'),
  ])
  const pick = () => openDialog(ModalMembersAll, { title: 'dodajteIgraa', isPlayer: true, onPlayer: ({ display_name }) => (document.title = display_name) })
  return { default: { render: () => h('main', [h('button', { onClick: pick }, 'Pick'), h(MembersSearch)]) } }
}))`

const test = base.extend<object, { application: string }>({
  application: [async ({}, use, worker) => {
    // Workers that run at the same time get different ports and output folders: 4350 for index 0,
    // 4351 for index 1.
    const port = 4350 + worker.parallelIndex
    const config: InlineConfig = {
      logLevel: 'error',
      build: { outDir: `test-results/pickers-${worker.parallelIndex}`, emptyOutDir: true },
      preview: { port },
      plugins: [{
        name: 'pickers-page',
        // The appended text becomes part of that module, so it can use its pages and pageAt.
        // Returning undefined leaves other modules as they are.
        transform: (code, id) => (id.endsWith('/src/router/pages.ts') ? code + page : undefined),
      }],
    }
    await build(config)
    const server = await preview(config)
    // What follows use runs when the worker ends and frees the port for a later worker with the
    // same index.
    await use(`http://localhost:${port}`)
    await server.close()
  }, { scope: 'worker', timeout: 60_000 }],
})

// One build serves them all.
test.describe.configure({ mode: 'default' })

test.beforeEach(async ({ page }) => {
  await signIn(page, 'member@example.com')
  await page.goto('/pickers')
})

test('a member is found in a dialog that grows page by page', async ({ page }) => {
  const asked: URLSearchParams[] = []
  // Listens before the dialog opens, so the first request is recorded too.
  page.on('request', request => request.url().includes('/v2/user?') && asked.push(new URL(request.url()).searchParams))
  await page.getByRole('button', { name: 'Pick' }).click()
  const dialog = page.getByRole('dialog', { name: 'Dodajte igrača' })
  const rows = dialog.locator('button.line')
  await expect(rows).toHaveCount(20)
  // Reaching the last row loads the next page: 20 rows become 40.
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(40)
  await expect(dialog.getByRole('searchbox')).toBeFocused()
  await page.keyboard.type('mar', { delay: 50 })
  await expect(rows.first()).toContainText(/mar/i)
  // Typing three letters must cause one request, not one for each letter, and a new filter starts
  // again at page 1.
  expect(asked.map(params => [params.get('filter[display_name]'), params.get('page')])).toEqual([['', '1'], ['', '2'], ['mar', '1']])
  const name = await rows.first().innerText()
  await rows.first().click()
  await expect(dialog).toBeHidden()
  await expect(page).toHaveTitle(name)
})

test('competitors stay checked while others are looked for', async ({ page }) => {
  await page.getByRole('checkbox').nth(1).check()
  await page.getByRole('searchbox').fill('mar')
  await expect(page.getByText(/mar/i).first()).toBeVisible()
  // The competitor checked first doesn't match 'mar', so none is checked in the filtered list. The
  // tab of chosen ones must then show both.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(0)
  await page.getByRole('checkbox').first().check()
  await page.getByRole('tab', { name: /Odabrani/ }).click()
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(2)
})
