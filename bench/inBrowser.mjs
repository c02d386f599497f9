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
 * Runs the default function of every file in bench/browser, each time in a new page, with a production build. Each
 * function returns an object: the names of the measured tasks, and their milliseconds.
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
      // The best run is the most accurate one: other work of the machine only adds time.
      for (const part of Object.keys(runs[0])) {
        const label = rate === 1 ? 'ms' : 'ms, slowed 4 times'
        rows[part] = { ...rows[part], [label]: Number(Math.min(...runs.map(times => times[part])).toFixed(1)) }
      }
    }
  }
  console.log('\nWork in the browser')
  console.table(rows)
}
