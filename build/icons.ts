import { createRequire } from 'node:module'
import type { Plugin } from 'vite'

const require = createRequire(import.meta.url)
const imports = /import \{([^}]+)\} from ['"](@fortawesome\/free-(?:solid|regular|brands)-svg-icons)['"];?/g
const prefix = '\0icon:'

/** Puts each icon into its own module. An icon set is a single file, so the first load would contain the icons of all pages. */
export function icons(): Plugin {
  return {
    name: 'icons',
    apply: 'build',
    enforce: 'post',
    resolveId: name => (name.startsWith('icon:') ? `\0${name}` : undefined),
    transform(code, id) {
      if (id.includes('node_modules') || !code.includes('@fortawesome/')) return
      const replaced = code.replace(imports, (_, names: string, set: string) => names.split(',').map(name => {
        const [icon, local = icon] = name.trim().split(/\s+as\s+/)
        return icon ? `import ${local} from 'icon:${set}/${icon}';` : ''
      }).join(''))
      return { code: replaced, map: null }
    },
    load(id) {
      if (!id.startsWith(prefix)) return
      const { width, height, svgPathData } = require(id.slice(prefix.length))
      return { code: `export default ${JSON.stringify({ icon: [width, height, [], '', svgPathData] })}`, moduleSideEffects: false }
    },
  }
}
