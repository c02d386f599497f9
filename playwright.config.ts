import { defineConfig, devices } from '@playwright/test'

// Days and hours in the tests are the clubs', as in the sample back end.
process.env.TZ = 'Europe/Zagreb'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: '50%',
  // For what hangs: a slow or busy machine takes longer, it doesn't fail.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  forbidOnly: Boolean(process.env.CI),
  reporter: process.env.CI ? 'line' : 'list',
  use: {
    screenshot: 'only-on-failure',
    // It costs much of the processor's time: TRACE=1 npm test shop
    trace: process.env.TRACE ? 'on' : 'off',
    // Nothing fades or slides, so that what is looked for stands at once.
    contextOptions: { reducedMotion: 'reduce' },
    // What the application's own worker answers would slip past a test's routes.
    serviceWorkers: 'block',
    launchOptions: {
      executablePath: process.env.CHROMIUM || undefined,
      args: ['--disable-quic', '--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run'],
    },
  },
  projects: [{ name: 'phone', use: { ...devices['Pixel 7'], viewport: { width: 390, height: 844 } } }],
})
