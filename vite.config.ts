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
    // The oldest browsers; the README names them, too. iOS has needs of its own.
    target: ['chrome111', 'edge111', 'firefox132', 'safari16.4', 'ios16.4'],
    reportCompressedSize: false,
    assetsInlineLimit: 2048,
    // A browser that knows no such links fetches the files a moment later.
    modulePreload: { polyfill: false },
    // What finishes films is larger than the app, and comes when a film is finished.
    chunkSizeWarningLimit: 500,
    rolldownOptions: {
      // Packing takes its time.
      checks: { circularDependency: true, pluginTimings: false },
      output: {
        codeSplitting: {
          groups: [
            // What the app starts with is one file.
            { name: 'app', tags: ['$initial'], priority: 1 },
            // A slow network takes longer for twenty small files than for one that holds more than a page needs.
            // What only campaigns have stays with them, many as they are. Sharing and what makes pictures come
            // after their page.
            {
              name: 'shared',
              test: /^(?!.*\/(topic\/|share|blur|\w+Picture\.))/,
              minShareCount: 8,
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
    // Drawing every picture of the shop takes a busy machine a while.
    testTimeout: 30_000,
  },
})
