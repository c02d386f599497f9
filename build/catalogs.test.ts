// @vitest-environment node
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { preloadCatalog } from './catalogs'

it('the Content-Security-Policy in the README contains the hash of every inline script', () => {
  // Finds only script tags without attributes; `s` lets a script span several lines.
  const inPage = [...readFileSync('index.html', 'utf8').matchAll(/<script>(.*?)<\/script>/gs)].map(([, script]) => script!)
  const hashes = [preloadCatalog, ...inPage].map(script => `'sha256-${createHash('sha256').update(script).digest('base64')}'`)
  // Sorted on both sides, so order doesn't matter, but an outdated extra hash in the README fails
  // too.
  expect(readFileSync('README.md', 'utf8').match(/'sha256-[^']+'/g)?.sort()).toEqual(hashes.sort())
})
