// Adds a text to all nine catalogs and prints its key, which is made from the Croatian text. An existing text stays as it is:
//   npm run text -- hr="Pokušaj ponovno" en="Try again" sl=… sr=… mk=… it=… es=… de=… fr=…
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { pathToFileURL } from 'node:url'

const folder = 'src/lang/'
const codeOf = file => file.slice(0, 2)

/** Makes a key from a text: its ASCII letters and digits in camel case, at most 50 characters. */
export function deriveKey(text) {
  const words = text
    .replace(/\{[^}]*\}/g, '')
    .split(/\s+/)
    .map(word => word.replace(/[^A-Za-z0-9]/g, '').toLowerCase())
    .filter(Boolean)
  return words.map((word, i) => (i ? word[0].toUpperCase() + word.slice(1) : word)).join('').slice(0, 50) || 'key'
}

/** The key for a text. An existing text keeps its key. If another text has the same key, a number is added. */
export function keyFor(text, croatian) {
  const known = Object.keys(croatian).find(key => croatian[key] === text)
  if (known !== undefined) return known
  const key = deriveKey(text)
  if (!(key in croatian)) return key
  let number = 2
  while (`${key}${number}` in croatian) number++
  return `${key}${number}`
}

function add(texts) {
  const files = readdirSync(folder).filter(file => file.endsWith('.json'))
  const missing = files.map(codeOf).filter(code => !texts[code])
  if (missing.length) throw new Error(`A text is needed in all nine languages. Missing: ${missing.join(', ')}`)
  const read = file => JSON.parse(readFileSync(folder + file, 'utf8'))
  const croatian = read(files.find(file => codeOf(file) === 'hr'))
  const key = keyFor(texts.hr, croatian)
  if (key in croatian) return `${key} (exists already, nothing was changed)`
  for (const file of files) writeFileSync(folder + file, `${JSON.stringify({ ...read(file), [key]: texts[codeOf(file)] }, null, 2)}\n`)
  return key
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  if (!process.argv[2]) {
    console.log('npm run text -- hr="Pokušaj ponovno" en="Try again" sl=… sr=… mk=… it=… es=… de=… fr=…')
    process.exit()
  }
  const texts = Object.fromEntries(process.argv.slice(2).map(part => [part.slice(0, 2), part.slice(3)]))
  console.log(add(texts))
}
