// What a fresh clone lacks, installed on the first start or test.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

/** The command says itself what went wrong; what follows it does not run. */
export function run(command, ...args) {
  // On Windows npm and npx are scripts, which only a shell starts.
  const { status, error } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' })
  if (error) console.error(`${command} couldn't start: ${error.message}`)
  if (status !== 0) process.exit(status ?? 1)
}

export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (!existsSync(installed) || statSync(installed).mtimeMs < statSync('package-lock.json').mtimeMs) run('npm', 'ci', '--no-audit', '--no-fund', '--loglevel', 'error')
}

const onPath = name => spawnSync('sh', ['-c', `command -v ${name}`], { encoding: 'utf8' }).stdout.trim()
const findChromium = () => process.env.CHROMIUM || ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(Boolean)

/** The machine's Chromium; where there is none, Debian's package or the test tool's own download. */
export function chromium() {
  if (findChromium()) return findChromium()
  if (onPath('apt-get') && process.getuid?.() === 0) {
    run('apt-get', 'update', '-qq')
    run('apt-get', 'install', '-y', '-qq', 'chromium')
    return findChromium()
  }
  run('npx', 'playwright', 'install', 'chromium')
}
