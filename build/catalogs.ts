import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

export const catalogFiles = {
  en: 'en-US.json', sl: 'sl-SI.json', sr: 'sr-Latn.json', mk: 'mk-MK.json', it: 'it-IT.json',
  es: 'es-ES.json', de: 'de-DE.json', fr: 'fr-FR.json', hr: 'hr-HR.json',
}

const folder = new URL('../src/lang/', import.meta.url)

/**
 * The nine catalogs share their keys, so the keys are shipped once and each locale adds its texts
 * alone, as one JSON text that is parsed when the locale is first used.
 */
export function catalogs(): Plugin {
  const id = '\0virtual:catalogs'
  return {
    name: 'catalogs',
    resolveId: name => (name === 'virtual:catalogs' ? id : undefined),
    load(name) {
      if (name !== id) return
      const read = (file: string) => {
        const path = new URL(file, folder).pathname
        this.addWatchFile(path)
        return JSON.parse(readFileSync(path, 'utf8')) as Record<string, string>
      }
      const keys = Object.keys(read(catalogFiles.hr))
      const texts = Object.fromEntries(Object.entries(catalogFiles).map(([code, file]) => {
        const catalog = read(file)
        return [code, JSON.stringify(keys.map(key => (catalog[key] === key ? 0 : catalog[key] ?? 0)))]
      }))
      return `export const keys = JSON.parse(${JSON.stringify(JSON.stringify(keys))})\nexport const texts = ${JSON.stringify(texts)}`
    },
    handleHotUpdate({ file, server }) {
      if (!/src\/lang\/[^/]+\.json$/.test(file)) return
      const module = server.moduleGraph.getModuleById(id)
      if (module) server.moduleGraph.invalidateModule(module)
      server.hot.send({ type: 'full-reload' })
    },
  }
}
