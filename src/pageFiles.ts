import type { Component } from 'vue'

/** All pages except the home page, which opens without this long table. */
export const files = import.meta.glob<{ default: Component }>([
  './{pages,pages-boost,pages-live,topic,b2b}/**/*.vue',
  '!./**/parts/**',
  '!./pages/tab/tab.vue',
])
