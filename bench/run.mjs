// Runs all benchmarks and prints the results. There are no limits: slow results don't fail.
import { rmSync } from 'node:fs'
import { chromium, installPackages } from '../scripts/setup.mjs'

// Must run before the imports below. They are dynamic because static imports would be resolved
// before this call.
installPackages()
const { chromium: browsers } = await import('@playwright/test')
const { build, preview } = await import('vite')
const { firstLoad } = await import('./firstLoad.mjs')
const { openHost } = await import('./host.mjs')
const { inBrowser } = await import('./inBrowser.mjs')
const { largeClub } = await import('./largeClub.mjs')

const port = Number(process.env.PORT || 4190)
const outDir = `.cache/bench-${port}`
rmSync(outDir, { recursive: true, force: true })
await build({ logLevel: 'warn', build: { outDir } })
/**
 * The application listens on the port after the host's: 4191 and 4190 by default.
 */
const application = await preview({ logLevel: 'warn', build: { outDir }, preview: { port: port + 1 } })
const host = await openHost(port, port + 1)
const browser = await browsers.launch({ executablePath: chromium() })
await firstLoad(browser, host)
// Adds its files to the `outDir` that the preview already serves, so this needs both the build and
// the running server.
await inBrowser(browser, host.address, outDir)
await largeClub(browser, `http://localhost:${port + 1}`)
await browser.close()
host.close()
await application.close()
