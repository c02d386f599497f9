/*
 * Checks the style of the code and the direction of imports between the folders of `src`. The
 * order of `layers` is the source of `layerRules`, which has one entry per folder and forbids
 * imports from the folders after it. The exported list combines these with the recommended rules.
 * Where two entries set the same rule for a file, the later one wins.
 */
import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

/** From the lowest to the highest. A file imports only from its own layer and the ones below it. */
const layers = ['lang', 'app', 'models', 'rules', 'store', 'router', 'composables', 'components', 'layouts', 'pages', 'plugins']

const lineLength = { code: 140, ignoreStrings: true, ignoreTemplateLiterals: true, ignoreUrls: true, ignoreRegExpLiterals: true }

/**
 * The last layer has nothing above it, so it needs no entry. For `layouts` the pattern becomes
 * `^@/(pages|plugins)(/|$)`: `@/pages/shop` is an error, `@/components/x` is not.
 */
const layerRules = layers.slice(0, -1).map((layer, index) => ({
  files: [`src/${layer}/**`],
  ignores: ['**/*.test.ts'],
  rules: {
    '@typescript-eslint/no-restricted-imports': ['error', {
      patterns: [{
        regex: `^@/(${layers.slice(index + 1).join('|')})(/|$)`,
        allowTypeImports: true,
        message: `${layer} is a lower layer: it can import types from there, or load a component with import().`,
      }],
    }],
  },
}))

/**
 * Order matters: the last entry can allow the console in scripts only because it follows the entry
 * that forbids it.
 */
export default typescript.config(
  { ignores: ['dist', '.cache', 'node_modules', 'src/components.d.ts', 'test-results', 'playwright-report'] },
  typescript.configs.recommended,
  vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: typescript.parser } } },
  {
    rules: {
      'no-console': 'error',
      'vue/block-lang': ['error', { script: { lang: 'ts' } }],
      'vue/require-default-prop': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/max-attributes-per-line': ['error', { singleline: 5, multiline: 1 }],
      'vue/singleline-html-element-content-newline': 'off',
      'vue/first-attribute-linebreak': ['error', { singleline: 'ignore', multiline: 'below' }],
      'vue/html-closing-bracket-newline': ['error', { singleline: 'never', multiline: 'always' }],
      'vue/html-self-closing': ['error', { html: { void: 'never' } }],
      'vue/no-undef-components': 'off',
    },
  },
  { ignores: ['**/*.vue'], rules: { 'max-len': ['error', lineLength] } },
  { files: ['**/*.vue'], rules: { 'vue/max-len': ['error', { ...lineLength, template: 140 }] } },
  layerRules,
  { files: ['scripts/**', 'bench/**', 'artwork/**', 'sample/**'], rules: { 'no-console': 'off' } },
)
