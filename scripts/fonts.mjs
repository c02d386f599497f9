// Reduces the interface font to the letters of the nine languages, and of names from neighbouring countries. Run it again
// if a text needs another character.
import { readFile, writeFile } from 'node:fs/promises'
import subsetFont from 'subset-font'

const range = (from, to) => String.fromCharCode(...Array.from({ length: to - from + 1 }, (_, i) => from + i))

const scripts = {
  latin: range(0x20, 0x7e) + '\u00a0¡©«°·»¿ÀÁÂÄÆÇÈÉÊËÌÍÎÏÑÒÓÔÖÙÚÛÜßàáâäæçèéêëìíîïñòóôöùúûüŒœÃÅÕØÝãåõøýÿ–—‘’‚“”„•…€−×½',
  'latin-ext': 'ĆćČčĐđŠšŽž',
  'latin-names': (range(0x100, 0x17f) + 'ȘșȚț').replace(/[ĆćČčĐđŠšŽž]/g, ''),
  cyrillic: range(0x410, 0x44f) + 'ЂЃЅЈЉЊЋЌЏђѓѕјљњћќџ',
}

for (const [script, letters] of Object.entries(scripts)) {
  const file = script === 'latin-names' ? 'latin-ext' : script
  const source = new URL(`../node_modules/@fontsource-variable/inter/files/inter-${file}-wght-normal.woff2`, import.meta.url)
  const font = await subsetFont(await readFile(source), letters, {
    targetFormat: 'woff2',
    variationAxes: { wght: { min: 400, max: 800 } },
  })
  await writeFile(new URL(`../src/styles/fonts/inter-${script}.woff2`, import.meta.url), font)
}
