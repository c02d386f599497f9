import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

/** From the lowest to the highest. A file imports only from its own layer and the ones below it. */
const layers = ['lang', 'app', 'models', 'rules', 'store', 'router', 'composables', 'components', 'layouts', 'pages', 'plugins']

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
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/html-self-closing': ['error', { html: { void: 'never' } }],
      'vue/no-undef-components': 'off',
    },
  },
  layerRules,
  { files: ['scripts/**', 'bench/**', 'artwork/**', 'sample/**'], rules: { 'no-console': 'off' } },
)
