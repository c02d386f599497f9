import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/** Packages with styles, fonts, icons or pictures in the application. Vite's own list only contains packages with code. */
const packages = ['@fontsource-variable/inter', '@fortawesome/free-brands-svg-icons', '@fortawesome/free-solid-svg-icons', 'bulma', 'flag-icons']

function licenceOf(name: string) {
  const folder = new URL(`../node_modules/${name}/`, import.meta.url)
  const { version, license } = JSON.parse(readFileSync(new URL('package.json', folder), 'utf8'))
  const file = readdirSync(folder).find(entry => /^licen[cs]e(\.|$)/i.test(entry))!
  return `\n## ${name} - ${version} (${license})\n\n${readFileSync(new URL(file, folder), 'utf8').trim()}\n`
}

/** Adds these packages to the list of licences. */
export const licences = (): Plugin => ({
  name: 'licences',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      const list = files['licences.md']
      if (list?.type === 'asset') list.source += packages.map(licenceOf).join('')
    },
  },
})
