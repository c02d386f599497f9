/*
 * Bundles the service workers separately from the application. `configResolved` stores the
 * configuration from which `bundle` takes root, mode and target. A production build emits both
 * workers with a revision made from the names of its other files. The development server bundles
 * the push worker again for each request, and answers `/sw.js` with a script that unregisters
 * itself.
 */
import { createHash } from 'node:crypto'
import { fileURLToPath } from 'node:url'
import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'

const sources = { 'sw.js': 'offline', 'firebase-messaging-sw.js': 'push' }

/** Removes the service worker of an earlier production build on this port. It would still serve old files from its cache. */
const uninstall = `self.addEventListener('install', () => self.skipWaiting())
self.addEventListener('activate', event => event.waitUntil(self.registration.unregister()))`

/** Builds each service worker into one script at the site's root, where browsers request it. */
export function workers(): Plugin {
  let config: ResolvedConfig

  async function bundle(source: string, revision: string) {
    // This nested build doesn't load the configuration file, so it doesn't run this plugin again.
    // Nothing is written to disk: the code is returned for the caller to emit or send.
    const result = await build({
      configFile: false,
      root: config.root,
      mode: config.mode,
      envDir: config.envDir,
      logLevel: 'warn',
      publicDir: false,
      resolve: { alias: { '@': fileURLToPath(new URL('../src', import.meta.url)) } },
      define: { REVISION: JSON.stringify(revision) },
      build: {
        write: false,
        target: config.build.target,
        rolldownOptions: {
          input: fileURLToPath(new URL(`../src/workers/${source}.ts`, import.meta.url)),
          output: { format: 'iife' },
        },
      },
    }) as Rolldown.RolldownOutput
    return result.output[0].code
  }

  return {
    name: 'workers',
    configResolved: resolved => void (config = resolved),
    configureServer({ middlewares }) {
      middlewares.use('/sw.js', (_, response) => response.setHeader('Content-Type', 'text/javascript').end(uninstall))
      middlewares.use('/firebase-messaging-sw.js', (_, response, next) => {
        bundle('push', '').then(code => response.setHeader('Content-Type', 'text/javascript').end(code), next)
      })
    },
    generateBundle: {
      order: 'post',
      async handler(_, files) {
        if (!files['index.html']) return
        // Sorted, so that the order in which files were generated doesn't change the revision. A
        // file that is added, removed or renamed does.
        const revision = createHash('sha256').update(Object.keys(files).sort().join()).digest('hex').slice(0, 12)
        await Promise.all(Object.entries(sources).map(async ([fileName, source]) => {
          this.emitFile({ type: 'asset', fileName, source: await bundle(source, revision) })
        }))
      },
    },
  }
}
