import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/**
 * Dependencies point one way: pages → components → config → kit. `domain` imports only `contract`, which imports no
 * other folder. The rules also cover relative paths and dynamic imports.
 */
const layers = {
  pages: ['pages', 'pages-*', 'topic', 'b2b'],
  components: ['components'],
  config: ['config'],
  kit: ['kit'],
  domain: ['domain'],
  vue: [],
}
const oneWay = 'Dependencies point one way, see CONTRIBUTING.md.'

function barred(names, message = oneWay, more = []) {
  const folders = names.flatMap((name) => layers[name])
  // A subfolder with the name of a layer can still be imported with "./".
  const group = folders.flatMap((folder) => [`@/${folder}/**`, `../**/${folder}/**`, `**/src/${folder}/**`])
  group.push(...more)
  if (names.includes('vue')) group.push('vue')
  const pattern = `^(@/|(\\.\\./)+|.*/src/)(${folders.join('|').replaceAll('*', '[^/]+')})/`.replaceAll(
    '/',
    '\\/',
  )
  return {
    'no-restricted-imports': ['error', { patterns: [{ group, message }] }],
    'no-restricted-syntax': ['error', { selector: `ImportExpression[source.value=/${pattern}/]`, message }],
  }
}

const browserGlobals = [
  'window',
  'document',
  'innerWidth',
  'innerHeight',
  'localStorage',
  'sessionStorage',
  'navigator',
  'location',
  'history',
  'fetch',
  'WebSocket',
  'alert',
  'confirm',
]

export default ts.config(
  { ignores: ['dist', 'public', 'test-results', 'playwright-report'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      'no-console': ['error', { allow: ['warn', 'error', 'info', 'debug'] }],
      eqeqeq: ['error', 'smart'],
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', caughtErrors: 'none', ignoreRestSiblings: true },
      ],
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'with-single-extends' }],
      'vue/multi-word-component-names': 'off',
      'vue/component-definition-name-casing': 'off',
      'vue/component-tags-order': 'off',
      'vue/require-default-prop': 'off',
      // Some prop names are given, see CONTRIBUTING.md.
      'vue/prop-name-casing': 'off',
      'vue/no-v-html': 'error',
      'vue/no-reserved-component-names': 'off',
      // A button without a type submits its form.
      'vue/html-button-has-type': 'error',
      // Prettier formats templates.
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/attributes-order': 'off',
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['src/kit/**', '**/*.test.ts'],
    rules: { 'no-restricted-globals': ['error', ...browserGlobals] },
  },
  {
    files: ['src/{pages,pages-*,topic,b2b}/**'],
    rules: barred(['pages'], 'What two pages need lives in src/components.', ['../**']),
  },
  { files: ['src/components/**'], rules: barred(['pages']) },
  { files: ['src/config/**'], rules: barred(['pages', 'components']) },
  { files: ['src/kit/**'], rules: barred(['pages', 'components', 'config']) },
  {
    files: ['src/domain/**'],
    ignores: ['**/*.test.ts'],
    rules: barred(['pages', 'components', 'config', 'kit', 'vue']),
  },
  {
    files: ['src/contract/**'],
    ignores: ['**/*.test.ts'],
    rules: barred(['pages', 'components', 'config', 'kit', 'domain', 'vue']),
  },
  // The trial backend uses rules and types of the app, but not its services.
  {
    files: ['server/**'],
    ignores: ['**/*.test.ts'],
    rules: barred(['pages', 'components', 'config', 'kit']),
  },
  // The store is filled from the seed. Data that need a filled store are in server/past.
  {
    files: ['server/seed/**'],
    ignores: ['**/*.test.ts'],
    rules: barred(['pages', 'components', 'config', 'kit'], 'The seed comes before the store.', [
      '**/store',
      '../buying/*',
      '!../buying/records',
    ]),
  },
)
