// npm test            everything that must pass
// npm test shop       the unit and browser tests whose file has "shop" in its name
import { chromium, installPackages, run } from './setup.mjs'

const words = process.argv.slice(2)
installPackages()
process.env.CHROMIUM = chromium() ?? ''
if (!words.length) {
  run('npm', 'run', '--silent', 'types')
  run('npx', 'eslint', '.', '--max-warnings', '0')
}
run('npx', 'vitest', 'run', '--passWithNoTests', ...words)
run('npx', 'vite', 'build', '--bypass-lock', '--logLevel', 'warn')
run('npx', 'playwright', 'test', '--pass-with-no-tests', ...words.map(word => `tests/.*${word}`))
