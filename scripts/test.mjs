// npm test            all checks and tests
// npm test shop       the unit and browser tests with "shop" in their file name
import { chromium, installPackages, run } from './setup.mjs'

const words = process.argv.slice(2)
installPackages()
process.env.CHROMIUM = chromium() ?? ''
if (!words.length) {
  run('npm', 'run', '--silent', 'types')
  run('npx', 'eslint', '.', '--max-warnings', '0')
}
run('npx', 'vitest', 'run', '--passWithNoTests', ...words)

// Runs the browser tests in a time zone where it is noon: at night, the courts are closed.
// The sign in the name of such a zone is reversed: Etc/GMT-5 is five hours ahead of UTC.
const hoursToNoon = 12 - new Date().getUTCHours()
process.env.VITE_CLUB_TIME_ZONE ||= `Etc/GMT${hoursToNoon > 0 ? '-' : '+'}${Math.abs(hoursToNoon)}`
// Not in dist, which `npm start` may be serving. tests/app.ts serves this folder.
run('npx', 'vite', 'build', '--outDir', '.cache/test', '--bypass-lock', '--logLevel', 'warn')
run('npx', 'playwright', 'test', '--pass-with-no-tests', ...words.map(word => `tests/.*${word}`))
