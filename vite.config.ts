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
  // Only deployment builds read the deployment's settings. Development and tests use the sample back end.
  envDir: mode === 'deployment' ? undefined : false,
  plugins: [
    vue(),
    // Imports the components that templates use, by their name: files in src/components, and the UI kit's controls.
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
      // The package's default entry is a single file: a page with a button would also load the date picker.
      { find: /^buefy$/, replacement: fileURLToPath(new URL('./node_modules/buefy/dist/esm/index.js', import.meta.url)) },
    ],
  },
  css: { preprocessorOptions: { scss: { quietDeps: true, loadPaths: ['node_modules'] } } },
  // The sample back end sets the CORS headers itself, like the real one.
  server: { port, strictPort: true, host: true, cors: false },
  preview: { port, strictPort: true, host: true, cors: false },
  build: {
    target: ['ios15.4', 'safari15.4', 'chrome100', 'firefox100'],
    license: { fileName: 'licences.md' },
    chunkSizeWarningLimit: 800,
    rolldownOptions: {
      checks: { bundlerTimings: false },
      output: {
        chunkFileNames: ({ name }) => `assets/${name.split('~')[0]}-[hash].js`,
        assetFileNames: ({ names }) => `assets/${names[0]?.split(/~|\.\w+$/)[0]}-[hash][extname]`,
        codeSplitting: {
          groups: [
            // The code of the first load is in two files: the libraries, which releases rarely change, and our own code.
            { name: 'libraries', test: /node_modules/, tags: ['$initial'], priority: 2 },
            { name: 'app', tags: ['$initial'], priority: 1 },
            { name: 'forms', test: /vee-validate/, priority: 1 },
            // Controls extend each other when they load, so they must be in one file: files with circular imports would fail.
            { name: 'controls', test: /buefy/, minShareCount: 2, priority: 1 },
            // Components that many pages use are in one file, and the start page is in one file. The rest stays in small files:
            // if they were combined, each page would also load the code of others.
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
    // Only for tests that hang. Must be long enough for a busy machine.
    testTimeout: 60_000,
    // The clubs' time zone, as on a member's phone. Tests of other time zones set their own.
    env: { TZ: 'Europe/Zagreb', VITE_CLUB_TIME_ZONE: 'Europe/Zagreb' },
  },
}))
