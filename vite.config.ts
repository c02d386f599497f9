import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { catalogs } from './build/catalogs'
import { sampleBackEnd } from './sample/plugin'

const port = Number(process.env.PORT || 4173)

export default defineConfig({
  plugins: [
    vue(),
    // A tag in a template finds its file under components/, or its control in the kit, by its name alone.
    components({
      dirs: ['src/components'],
      dts: false,
      resolvers: [name => (/^B[A-Z]/.test(name) ? { name, from: 'buefy' } : undefined)],
    }),
    catalogs(),
    sampleBackEnd(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { preprocessorOptions: { scss: { quietDeps: true, loadPaths: ['node_modules'] } } },
  server: { port, strictPort: true, host: true },
  preview: { port, strictPort: true, host: true },
  build: { target: 'es2022', chunkSizeWarningLimit: 800 },
  test: {
    environment: 'jsdom',
    include: ['src/**/*.test.ts', 'sample/**/*.test.ts', 'build/**/*.test.ts'],
    restoreMocks: true,
  },
})
