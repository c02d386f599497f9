import { existsSync, mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { dirname, join, posix, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { normalizePath, type Plugin, type Rolldown } from 'vite'
import { catalogFiles } from './catalogs.ts'

const pages = fileURLToPath(new URL('../src/pages', import.meta.url))

/** The paths of all pages, with "/" on every system, like the ids of their modules. */
export const pageFiles = () => readdirSync(pages, { recursive: true, withFileTypes: true })
  .filter(entry => entry.name.endsWith('.vue'))
  .map(entry => normalizePath(join(entry.parentPath, entry.name)))

const addressOf = (file: string) => file.slice(pages.length + 1).replace(/\.vue$/, '').replace(/(^|\/)index$/, '')

/** The code and style files of a page, without those that the shell already loads. */
function filesOf(page: string, bundle: Rolldown.OutputBundle, shell: string) {
  const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
  const found = new Set<string>()
  const add = (chunk?: Rolldown.OutputChunk) => {
    if (!chunk || found.has(chunk.fileName) || shell.includes(chunk.fileName)) return
    found.add(chunk.fileName)
    chunk.viteMetadata?.importedCss.forEach(file => found.add(file))
    chunk.imports.forEach(name => add(chunks.find(({ fileName }) => fileName === name)))
  }
  add(chunks.find(chunk => chunk.facadeModuleId === page) ?? chunks.find(chunk => chunk.moduleIds.includes(page)))
  return [...found]
}

const preload = (file: string) => file.endsWith('.css')
  ? `<link rel="preload" as="style" crossorigin href="/${file}">`
  : `<link rel="modulepreload" crossorigin href="/${file}">`

/**
 * Writes an HTML file for every path without parameters, in each language, and 200.html for all other paths, so that any
 * server of static files can host the application. The HTML file of a path preloads the code of its page.
 */
export function shells(): Plugin {
  let folder: string
  return {
    name: 'shells',
    configResolved: config => void (folder = resolve(config.root, config.build.outDir)),
    // The preview server returns the same files as a production host.
    configurePreviewServer({ middlewares }) {
      middlewares.use((request, _, next) => {
        const path = request.url!.split('?')[0]!
        if (request.headers.accept?.includes('text/html') && !path.includes('.')) {
          request.url = existsSync(join(folder, path, 'index.html')) ? posix.join(path, 'index.html') : '/200.html'
        }
        next()
      })
    },
    writeBundle(_, bundle) {
      const index = bundle['index.html']
      if (index?.type !== 'asset') return
      const shell = String(index.source)
      writeFileSync(join(folder, '200.html'), shell)
      for (const page of pageFiles().filter(file => !file.includes('['))) {
        const html = shell.replace('</head>', `${filesOf(page, bundle, shell).map(preload).join('')}</head>`)
        for (const code of Object.keys(catalogFiles)) {
          const file = join(folder, code === 'hr' ? '' : code, addressOf(page), 'index.html')
          mkdirSync(dirname(file), { recursive: true })
          writeFileSync(file, html.replace('<html lang="hr">', `<html lang="${code}">`))
        }
      }
    },
  }
}
