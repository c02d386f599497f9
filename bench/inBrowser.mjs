import { readdirSync } from 'node:fs'
import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'

const folder = fileURLToPath(new URL('./browser/', import.meta.url))

async function run(browser, address, name, rate) {
  const page = await browser.newPage()
  const devtools = await page.context().newCDPSession(page)
  await page.goto(`${address}/empty.html`)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })
  const times = await page.evaluate(async url => (await import(url)).default(), `/bench/${name}.js`)
  await page.close()
  return times
}

/**
 * Every file in bench/browser: its default function runs in fresh pages, built as for production, and
 * answers how many milliseconds its work took, by name.
 */
export async function inBrowser(browser, address, outDir) {
  const names = readdirSync(folder).map(file => basename(file, '.ts'))
  await build({
    logLevel: 'warn',
    build: {
      outDir,
      emptyOutDir: false,
      rolldownOptions: {
        input: Object.fromEntries(names.map(name => [name, `${folder}${name}.ts`])),
        preserveEntrySignatures: 'strict',
        output: { entryFileNames: 'bench/[name].js' },
      },
    },
  })
  const rows = {}
  for (const name of names) {
    for (const rate of [1, 4]) {
      const runs = []
      for (let i = 0; i < 7; i++) runs.push(await run(browser, address, name, rate))
      // The best run: whatever else the machine does only ever adds.
      for (const part of Object.keys(runs[0])) {
        const label = rate === 1 ? 'ms' : 'ms, slowed 4 times'
        rows[part] = { ...rows[part], [label]: Number(Math.min(...runs.map(times => times[part])).toFixed(1)) }
      }
    }
  }
  console.log('\nWork in the browser')
  console.table(rows)
}
