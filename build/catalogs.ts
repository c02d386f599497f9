import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const folder = new URL('../src/lang/', import.meta.url)

/** The catalog files by language code, which is the beginning of their names. */
export const catalogFiles = Object.fromEntries(readdirSync(folder).filter(file => file.endsWith('.json')).map(file => [file.slice(0, 2), file]))

const prefix = '\0virtual:catalogs'

/** An inline script in every page. It must be the same in each build, because the Content-Security-Policy contains its hash. */
export const preloadCatalog = `document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href: (files => files[location.pathname.split('/')[1]] || files.hr)(JSON.parse(document.currentScript.dataset.files)) }))`

const readCatalog = (file: string) => JSON.parse(readFileSync(new URL(file, folder), 'utf8')) as Record<string, string>
const allKeys = () => Object.keys(readCatalog(catalogFiles.hr!))

/**
 * Builds one file with the message keys, and for each language a file with its texts in the same order. The texts are a
 * JSON string that is parsed when the language is first used. Each page preloads the texts for the language in its address.
 */
export function catalogs(): Plugin {
  return {
    name: 'catalogs',
    resolveId: name => (name.startsWith('virtual:catalogs') ? `\0${name}` : undefined),
    load(id) {
      if (!id.startsWith(prefix)) return
      for (const file of Object.values(catalogFiles)) this.addWatchFile(fileURLToPath(new URL(file, folder)))
      const code = id.slice(prefix.length + 1)
      if (code) {
        const catalog = readCatalog(catalogFiles[code]!)
        const texts = allKeys().map(key => (catalog[key] === key ? 0 : catalog[key] ?? 0))
        return `export default ${JSON.stringify(JSON.stringify(texts))}`
      }
      const loaders = Object.keys(catalogFiles).map(name => `${name}: () => import('virtual:catalogs/${name}')`)
      return `export const keys = JSON.parse(${JSON.stringify(JSON.stringify(allKeys()))})\nexport const load = { ${loaders.join(', ')} }`
    },
    handleHotUpdate({ file, server }) {
      if (!/src\/lang\/[^/]+\.json$/.test(file)) return
      for (const [id, module] of server.moduleGraph.idToModuleMap) {
        if (id.startsWith(prefix)) server.moduleGraph.invalidateModule(module)
      }
      server.hot.send({ type: 'full-reload' })
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle }) {
        if (!bundle) return
        const files = Object.fromEntries(Object.values(bundle).flatMap(chunk =>
          chunk.type === 'chunk' && chunk.facadeModuleId?.startsWith(`${prefix}/`)
            ? [[chunk.facadeModuleId.slice(prefix.length + 1), `/${chunk.fileName}`]]
            : []))
        // Before the styles: an inline script after them would wait until they have loaded.
        return html.replace('</title>', `</title>\n    <script data-files='${JSON.stringify(files)}'>${preloadCatalog}</script>`)
      },
    },
  }
}
