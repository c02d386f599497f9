// Writes the types of all components that templates can use: every file in src/components, and the UI kit's controls.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, join } from 'node:path'

const own = readdirSync('src/components', { recursive: true, withFileTypes: true })
  .filter(entry => entry.name.endsWith('.vue'))
  .map(entry => `    ${basename(entry.name, '.vue')}: typeof import('./${join(entry.parentPath, entry.name).slice('src/'.length)}')['default']`)
const kit = [...readFileSync('node_modules/buefy/dist/buefy.d.ts', 'utf8').matchAll(/^export declare const (B[A-Z]\w+): DefineComponent/gm)]
  .map(([, name]) => `    ${name}: typeof import('buefy')['${name}']`)

writeFileSync('src/components.d.ts', `export {}

declare module 'vue' {
  export interface GlobalComponents {
    RouterLink: typeof import('vue-router')['RouterLink']
    RouterView: typeof import('vue-router')['RouterView']
${[...own, ...kit].sort().join('\n')}
  }
}
`)
