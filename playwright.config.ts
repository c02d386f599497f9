import { defineConfig, devices } from '@playwright/test'

// The clubs' time zone, as in the sample back end.
process.env.TZ = process.env.VITE_CLUB_TIME_ZONE || 'Europe/Zagreb'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: '50%',
  // Only for tests that hang. Must be long enough for a slow or busy machine.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  forbidOnly: Boolean(process.env.CI),
  reporter: process.env.CI ? 'line' : 'list',
  use: {
    screenshot: 'only-on-failure',
    // Off by default, because traces slow the tests down. To turn them on: TRACE=1 npm test shop
    trace: process.env.TRACE ? 'on' : 'off',
    // Turns off animations, so that elements appear immediately.
    contextOptions: { reducedMotion: 'reduce' },
    // Tests can't intercept requests that the application's service worker handles.
    serviceWorkers: 'block',
    launchOptions: {
      executablePath: process.env.CHROMIUM || undefined,
      args: ['--disable-quic', '--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run'],
    },
  },
  projects: [{ name: 'phone', use: { ...devices['Pixel 7'], viewport: { width: 390, height: 844 } } }],
})
