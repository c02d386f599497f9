// Draws every raster picture under public/. `node artwork/draw.mjs` draws all of them,
// `node artwork/draw.mjs hero_ icons/` only those with names that begin with "hero_" or "icons/".
// Needs Chromium (set CHROMIUM to use another path) and ImageMagick's convert.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'
import { appIcon, devices, shareCard, splash, tabIcon } from './brand.mjs'
import { headers, signInBackground } from './scenes.mjs'

const here = dirname(fileURLToPath(import.meta.url))
const target = join(here, '../public')
const prefixes = process.argv.slice(2)

/**
 * One browser page serves the whole run, so the draws are awaited one after another. Two at once
 * would overwrite each other's content.
 */
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' })
const page = await browser.newPage()

/**
 * Returns PNG bytes. Areas the SVG does not paint stay transparent, and display:block prevents the
 * gap below an inline element.
 */
async function render(svg, width, height) {
  await page.setViewportSize({ width, height })
  await page.setContent(`<style>body{margin:0}svg{display:block;width:${width}px;height:${height}px}</style>${svg}`)
  return page.screenshot({ omitBackground: true })
}

/**
 * Calls makeSvg only after the name has passed the filter, so skipped pictures cost nothing. The
 * save function must have written the file when it settles, because its size is read next.
 */
async function draw(name, makeSvg, width, height, save) {
  // Names are relative to public/, so "hero_" selects the JPEG headers but not their copies under
  // headers/.
  if (prefixes.length && !prefixes.some(prefix => name.startsWith(prefix))) return
  const file = join(target, name)
  mkdirSync(dirname(file), { recursive: true })
  const picture = await render(makeSvg(), width, height)
  await save(picture, file)
  console.log(`${name} ${kilobytes(file)} KB`)
}

const kilobytes = file => Math.ceil(statSync(file).size / 1024)
/**
 * The PNG goes in through standard input and the extension of the file selects the output format.
 * A failing convert throws and stops the run.
 */
const convert = (picture, file, ...options) => execFileSync('convert', ['png:-', '-strip', ...options, file], { input: picture })

/**
 * Returns a save function for draw(). Without dithering, flat areas stay free of speckles when the
 * palette is reduced.
 */
const png = (colours = 128) => (picture, file) =>
  convert(picture, file, '-dither', 'None', '-colors', colours, '-define', 'png:compression-level=9')

/** For soft edges and gradients on a transparent background. A colour palette would make them look rough. */
const fullPng = (picture, file) => convert(picture, file, '-define', 'png:compression-level=9')

/** Uses the best quality that fits the size limit: a large header would delay the first screen on a phone. */
const jpg = maxKilobytes => (picture, file) => {
  // The first attempt uses 76 and the last 40, in steps of 4. Each attempt overwrites the file,
  // and the one at 40 is kept even if it is still too large.
  let quality = 80
  do {
    quality -= 4
    convert(picture, file, '-interlace', 'JPEG', '-sampling-factor', '4:2:0', '-quality', quality)
  } while (kilobytes(file) > maxKilobytes && quality > 40)
}

/** Compresses the picture in the browser that drew it. */
const webp = width => async (picture, file) => {
  // This callback runs inside the page and cannot see variables of this script, so the picture and
  // width are passed as arguments and the result returns as base64.
  const packed = await page.evaluate(async ([png, width]) => {
    const image = new Image()
    image.src = `data:image/png;base64,${png}`
    await image.decode()
    const canvas = document.createElement('canvas')
    canvas.width = width
    // Keeps the proportions: 1600 by 700 at width 800 becomes 350 high.
    canvas.height = Math.round(width * image.height / image.width)
    const context = canvas.getContext('2d')
    context.imageSmoothingQuality = 'high'
    context.drawImage(image, 0, 0, canvas.width, canvas.height)
    return canvas.toDataURL('image/webp', 0.72).split(',')[1]
  }, [picture.toString('base64'), width])
  writeFileSync(file, packed, 'base64')
}

for (const [name, makeScene] of Object.entries(headers)) {
  await draw(name, makeScene, 1600, 700, jpg(60))
  // The name hero_news.jpg gives headers/hero_news-800.webp and headers/hero_news-1600.webp.
  for (const width of [800, 1600]) await draw(`headers/${name.replace('.jpg', '')}-${width}.webp`, makeScene, 1600, 700, webp(width))
}
await draw('back.jpg', signInBackground, 1200, 1600, jpg(90))
await draw('back.webp', signInBackground, 1200, 1600, webp(1200))

await draw('velmora_og.jpg', shareCard, 1200, 627, jpg(90))
await draw('web.png', devices, 1000, 600, fullPng)

/** An icon file with a picture for each size. Browsers support compressed pictures in it. */
async function ico(sizes) {
  const pictures = []
  for (const size of sizes) pictures.push(await render(tabIcon(), size, size))
  // Six bytes of header plus 16 for each size, so three sizes take 54 bytes and the first picture
  // starts there. The zeros from alloc serve as the reserved fields.
  const head = Buffer.alloc(6 + 16 * sizes.length)
  head.writeUInt16LE(1, 2)
  head.writeUInt16LE(sizes.length, 4)
  let offset = head.length
  for (const [i, size] of sizes.entries()) {
    const entry = 6 + 16 * i
    // Width and height have one byte each, so a size above 255 would throw here.
    head.writeUInt8(size, entry)
    head.writeUInt8(size, entry + 1)
    head.writeUInt16LE(1, entry + 4)
    head.writeUInt16LE(32, entry + 6)
    head.writeUInt32LE(pictures[i].length, entry + 8)
    head.writeUInt32LE(offset, entry + 12)
    // Entries and pictures must keep the same order, since each offset is the sum of the lengths
    // before it.
    offset += pictures[i].length
  }
  return Buffer.concat([head, ...pictures])
}
// The 48 pixel picture from draw() is ignored, because ico() renders its own. draw() still
// supplies the filter, the directory and the log line.
await draw('favicon.ico', tabIcon, 48, 48, async (_, file) => writeFileSync(file, await ico([48, 32, 16])))
for (const size of [64, 120, 144, 152, 192, 384, 512]) await draw(`icons/icon_${size}x${size}.png`, appIcon, size, size, png())

const devicePixels = {
  iphonese: [640, 1136], iphone6: [750, 1334], iphoneplus: [1863, 3312], iphonex: [1125, 2436],
  iphonexr: [828, 1792], iphonexsmax: [1242, 2688], ipad: [1536, 2048],
}
for (const [device, [width, height]] of Object.entries(devicePixels)) {
  await draw(`icons/splash_${device}_${width}x${height}.png`, () => splash(width, height), width, height, png(32))
}

/**
 * Maps language codes to country codes, which differ for some: sl uses the flag si.
 */
const flagOf = { en: 'gb', hr: 'hr', sl: 'si', sr: 'rs', mk: 'mk', de: 'de', es: 'es', fr: 'fr', it: 'it' }
for (const [language, country] of Object.entries(flagOf)) {
  await draw(`lang/${language}.png`, () => {
    const flag = readFileSync(join(here, `../node_modules/flag-icons/flags/4x3/${country}.svg`), 'base64')
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 72">
      <clipPath id="corners"><rect width="96" height="72" rx="14"/></clipPath>
      <image href="data:image/svg+xml;base64,${flag}" width="96" height="72" clip-path="url(#corners)"/>
      <rect x="1" y="1" width="94" height="70" rx="13" fill="none" stroke="#1f2d3d" stroke-opacity=".18" stroke-width="2"/>
    </svg>`
  }, 96, 72, png())
}

// Ends the Chromium process once the last picture is written.
await browser.close()
