// Writes the types of all components that templates can use: every file in src/components, and the UI kit's controls.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename } from 'node:path'

const own = readdirSync('src/components', { recursive: true })
  .filter(file => file.endsWith('.vue'))
  .map(file => `    ${basename(file, '.vue')}: typeof import('./components/${file.replaceAll('\\', '/')}')['default']`)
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
