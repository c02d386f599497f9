// Installs missing packages and the browser on the first start or test.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

/** Runs a command and exits if it fails. The command prints its own errors. */
export function run(command, ...args) {
  // On Windows, npm and npx are scripts, which only start in a shell.
  const { status, error } = process.platform === 'win32'
    ? spawnSync([command, ...args].join(' '), { stdio: 'inherit', shell: true })
    : spawnSync(command, args, { stdio: 'inherit' })
  if (error) console.error(`${command} couldn't start: ${error.message}`)
  if (status !== 0) process.exit(status ?? 1)
}

export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (!existsSync(installed) || statSync(installed).mtimeMs < statSync('package-lock.json').mtimeMs) run('npm', 'ci', '--no-audit', '--no-fund', '--loglevel', 'error')
}

// The output is null on Windows, which has no `sh`.
const onPath = name => spawnSync('sh', ['-c', `command -v ${name}`], { encoding: 'utf8' }).stdout?.trim()
const findChromium = () => process.env.CHROMIUM || ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(Boolean)

/**
 * The path of the installed Chromium. Without one, installs Debian's package or Playwright's download; returns undefined
 * for the latter.
 */
export function chromium() {
  if (findChromium()) return findChromium()
  if (onPath('apt-get') && process.getuid?.() === 0) {
    run('apt-get', 'update', '-qq')
    run('apt-get', 'install', '-y', '-qq', 'chromium')
    return findChromium()
  }
  run('npx', 'playwright', 'install', 'chromium')
}
