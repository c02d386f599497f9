import { chromium, installPackages, run } from './setup.mjs'

installPackages()
process.env.CHROMIUM = chromium() ?? ''
run('npm', 'run', '--silent', 'types')
run('npx', 'eslint', '.', '--max-warnings', '0')
run('npx', 'vitest', 'run')
run('npx', 'vite', 'build', '--bypass-lock', '--logLevel', 'warn')
run('npx', 'playwright', 'test')
