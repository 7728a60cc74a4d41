import type { Component } from 'vue'

/** Every page but the first. With their names the table is too long for the start, which leads nowhere yet. */
export const files = import.meta.glob<{ default: Component }>([
  './{pages,pages-boost,pages-live,topic,b2b}/**/*.vue',
  '!./**/parts/**',
  '!./pages/tab/tab.vue',
])
