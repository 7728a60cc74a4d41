import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { firstPage } from './build/firstPage.ts'
import { focusable } from './build/focusable.ts'
import { icons } from './build/icons.ts'
import { release } from './build/release.ts'
import { rpx } from './build/rpx.ts'

export default defineConfig({
  plugins: [
    vue({ template: { compilerOptions: { nodeTransforms: [focusable] } } }),
    icons(),
    firstPage(),
    release(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx()] } },
  define: { __VUE_PROD_DEVTOOLS__: false },
  build: {
    // The oldest supported browsers; README.md names them, too. `ios` and `safari` differ in some features.
    target: ['chrome111', 'edge111', 'firefox132', 'safari16.4', 'ios16.4'],
    reportCompressedSize: false,
    assetsInlineLimit: 2048,
    // Browsers without support for these links load the files a moment later.
    modulePreload: {
      polyfill: false,
      resolveDependencies: (file, files, { hostType }) =>
        hostType === 'js' && !files.length ? [file] : files,
    },
    // The code that renders films is almost this large. It is loaded only when a film is rendered.
    chunkSizeWarningLimit: 500,
    rolldownOptions: {
      // No warning about slow plugins: compressing the files takes time.
      checks: { circularDependency: true, pluginTimings: false },
      output: {
        // Scripts name many other files: short hashes make them smaller.
        entryFileNames: 'assets/[name]-[hash:7].js',
        chunkFileNames: 'assets/[name]-[hash:7].js',
        assetFileNames: 'assets/[name]-[hash:7][extname]',
        codeSplitting: {
          groups: [
            // Most of the code that the app needs to start, in one file.
            { name: 'app', tags: ['$initial'], priority: 1 },
            // On a slow network, twenty small files take longer than one that contains more than a page needs. Left out
            // are code that only campaign pages share, and code for share sheets and for drawing pictures, which many
            // pages load later.
            {
              name: 'shared',
              test: /^(?!.*\/(topic\/|share|blur|\w+Picture\.))/,
              minShareCount: 9,
              maxModuleSize: 3200,
            },
          ],
        },
      },
    },
  },
  test: {
    include: ['{src,server,build}/**/*.test.ts'],
    environment: 'node',
    restoreMocks: true,
    // Drawing every picture of the trial backend takes a while on a busy machine.
    testTimeout: 30_000,
  },
})
