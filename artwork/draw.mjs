// Draws every raster picture under public/. `node artwork/draw.mjs` draws all of them,
// `node artwork/draw.mjs hero_ icons/` only those whose names begin so.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'

const here = dirname(fileURLToPath(import.meta.url))
const target = join(here, '../public')
const wanted = process.argv.slice(2)

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' })
const page = await browser.newPage()

async function render(svg, width, height) {
  await page.setViewportSize({ width, height })
  await page.setContent(`<style>body{margin:0}svg{display:block;width:${width}px;height:${height}px}</style>${svg}`)
  return page.screenshot({ omitBackground: true })
}

const isWanted = name => !wanted.length || wanted.some(start => name.startsWith(start))

async function draw(name, svg, width, height, options) {
  if (!isWanted(name)) return
  const file = join(target, name)
  mkdirSync(dirname(file), { recursive: true })
  const picture = await render(svg, width, height)
  execFileSync('convert', ['png:-', '-strip', ...options, file], { input: picture })
  console.log(`${name} ${Math.ceil(statSync(file).size / 1024)} KB`)
}

const PNG = ['-dither', 'None', '-colors', '128', '-define', 'png:compression-level=9']

const flagOf = { en: 'gb', hr: 'hr', sl: 'si', sr: 'rs', mk: 'mk', de: 'de', es: 'es', fr: 'fr', it: 'it' }
for (const [language, country] of Object.entries(flagOf)) {
  const flag = readFileSync(join(here, `../node_modules/flag-icons/flags/4x3/${country}.svg`), 'base64')
  const rounded = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 72">
    <clipPath id="corners"><rect width="96" height="72" rx="14"/></clipPath>
    <image href="data:image/svg+xml;base64,${flag}" width="96" height="72" clip-path="url(#corners)"/>
    <rect x="1" y="1" width="94" height="70" rx="13" fill="none" stroke="#1f2d3d" stroke-opacity=".18" stroke-width="2"/>
  </svg>`
  await draw(`lang/${language}.png`, rounded, 96, 72, PNG)
}

await browser.close()
