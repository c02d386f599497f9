import { installPackages, run } from './setup.mjs'

installPackages()
const live = process.argv[2] === 'dev'
if (!live) run('npx', 'vite', 'build', '--bypass-lock', '--logLevel', 'warn')
const port = process.env.PORT || 4173
console.log(`
  http://localhost:${port}

  Sign in with the password "password123" as
    member@example.com      a member            admin@example.com       administrator and trainer
    cashier@example.com     cashier             trainer@example.com     trainer
    organiser@example.com   runs competitions   applicant@example.com   waits for the club's answer
    blocked@example.com     blocked             newcomer@example.com    without a club
    operator@example.com    platform operator   other@example.com       member of club 2 only
`)
run('npx', 'vite', ...(live ? [] : ['preview']), '--bypass-lock', '--logLevel', 'warn')
