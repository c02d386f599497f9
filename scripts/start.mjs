/*
 * Serves the application on a local port: normally a fresh build, or Vite's development server
 * with the argument "dev". The steps depend on their order: the port is tested before anything
 * changes, and packages are installed before Vite is used.
 */
import { once } from 'node:events'
import { createServer as createProbe } from 'node:net'
import { installPackages, run } from './setup.mjs'

const port = Number(process.env.PORT || 4173)
const live = process.argv[2] === 'dev'

// Checks the port before the build: a server that already runs there may serve the files that the build replaces.
const probe = createProbe().listen(port)
// A port in use makes the probe emit an error, which rejects this promise.
await once(probe, 'listening').catch(({ message }) => {
  console.error(`${message}\nSet PORT to use another port.`)
  process.exit(1)
})
// Frees the port for the real server.
probe.close()

installPackages()
if (!live) run('npx', 'vite', 'build', '--bypass-lock', '--logLevel', 'warn')

/**
 * Imported only here, since a static import would be resolved before installPackages runs and fail
 * on a first start.
 */
const { createServer, preview } = await import('vite')
const options = { logLevel: 'warn' }
try {
  // A development server must be told to listen; preview already does.
  const server = live ? await (await createServer(options)).listen() : await preview(options)
  console.log(`
  http://localhost:${port}

  Sign in with the password "password123" as
    member@example.com      a member            admin@example.com       administrator and trainer (in English)
    cashier@example.com     cashier             trainer@example.com     trainer
    organiser@example.com   runs competitions   applicant@example.com   not yet confirmed by the club
    blocked@example.com     blocked             newcomer@example.com    without a club
    operator@example.com    platform operator   other@example.com       member of club 2 only (in German)

  Another club: http://uvala.localhost:${port}   All clubs: http://portal.localhost:${port}
`)
  server.bindCLIShortcuts()
} catch (error) {
  console.error(error.message)
  process.exit(1)
}
