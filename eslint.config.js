import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** Dependencies point one way: pages → components → config → kit; domain and contract depend on nothing. */
const barred = (...patterns) => ({
  'no-restricted-imports': [
    'error',
    {
      patterns: patterns.map((group) => ({
        group: [group],
        message: 'Dependencies point one way, see README.',
      })),
    },
  ],
})
const inner = ['@/pages/*', '@/pages-*/*', '@/topic/*', '@/b2b/*']
const everything = [...inner, '@/components/*', '@/config/*', '@/kit/*', '@/App*', 'vue']
const browserGlobals = [
  'window',
  'document',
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
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', caughtErrors: 'none' }],
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'with-single-extends' }],
      'vue/multi-word-component-names': 'off',
      'vue/component-definition-name-casing': 'off',
      'vue/component-tags-order': 'off',
      'vue/require-default-prop': 'off',
      // Some names are given by the pages that use them.
      'vue/prop-name-casing': 'off',
      'vue/no-v-html': 'error',
      'vue/no-reserved-component-names': 'off',
      // Prettier lays out templates.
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
  { files: ['src/components/**'], rules: barred(...inner) },
  { files: ['src/config/**'], rules: barred(...inner, '@/components/*') },
  { files: ['src/kit/**'], rules: barred(...inner, '@/components/*', '@/config/*') },
  { files: ['src/domain/**', 'src/contract/**'], ignores: ['**/*.test.ts'], rules: barred(...everything) },
)
