import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { catalogs } from './build/catalogs.ts'
import { deployment } from './build/deployment.ts'
import { icons } from './build/icons.ts'
import { licences } from './build/licences.ts'
import { pageFiles, shells } from './build/shells.ts'
import { workers } from './build/workers.ts'
import { sampleBackEnd } from './sample/plugin.ts'

const port = Number(process.env.PORT || 4173)
const own = /\/src\/|icon:/

export default defineConfig(({ mode }) => ({
  // A deployment's settings are for its build alone: work and tests have the sample back end.
  envDir: mode === 'deployment' ? undefined : false,
  plugins: [
    vue(),
    // A tag in a template finds its file under components/, or its control in the kit, by its name alone.
    components({
      dirs: ['src/components'],
      dts: false,
      resolvers: [name => (/^B[A-Z]/.test(name) ? { name, from: 'buefy' } : undefined)],
    }),
    catalogs(),
    deployment(),
    icons(),
    licences(),
    workers(),
    sampleBackEnd(),
    shells(),
  ],
  resolve: {
    alias: [
      { find: '@', replacement: fileURLToPath(new URL('./src', import.meta.url)) },
      // Its usual entry is one file: a page with a button would load the date picker too.
      { find: /^buefy$/, replacement: fileURLToPath(new URL('./node_modules/buefy/dist/esm/index.js', import.meta.url)) },
    ],
  },
  css: { preprocessorOptions: { scss: { quietDeps: true, loadPaths: ['node_modules'] } } },
  // The sample back end answers other origins itself, as the real one does.
  server: { port, strictPort: true, host: true, cors: false },
  preview: { port, strictPort: true, host: true, cors: false },
  build: {
    target: 'es2022',
    license: { fileName: 'licences.md' },
    chunkSizeWarningLimit: 800,
    rolldownOptions: {
      checks: { bundlerTimings: false },
      output: {
        chunkFileNames: ({ name }) => `assets/${name.split('~')[0]}-[hash].js`,
        assetFileNames: ({ names }) => `assets/${names[0]?.split(/~|\.\w+$/)[0]}-[hash][extname]`,
        codeSplitting: {
          groups: [
            // What every start needs comes as two files: the libraries, which releases seldom change, and our own.
            { name: 'libraries', test: /node_modules/, tags: ['$initial'], priority: 2 },
            { name: 'app', tags: ['$initial'], priority: 1 },
            { name: 'forms', test: /vee-validate/, priority: 1 },
            // Controls inherit from each other when they load: files that import one another would break them.
            { name: 'controls', test: /buefy/, minShareCount: 2, priority: 1 },
            // The components that pages everywhere use come at once, and the page that most visits begin with in one piece.
            // The rest stays in small files of its own: put together, each page would load what others need.
            { name: 'common', test: own, minShareCount: Math.ceil(pageFiles().length / 6) },
            { name: 'home', test: /\/src\/pages\/index\.vue/ },
          ],
        },
      },
    },
  },
  test: {
    environment: 'jsdom',
    include: ['src/**/*.test.ts', 'sample/**/*.test.ts', 'build/**/*.test.ts'],
    setupFiles: 'src/app/testSetup.ts',
    restoreMocks: true,
    // For what hangs: a busy machine takes longer.
    testTimeout: 60_000,
    // The clubs' time, as on a member's phone; a test of another zone names it.
    env: { TZ: 'Europe/Zagreb' },
  },
}))
