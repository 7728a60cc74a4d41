import type { Component } from 'vue'

/**
 * All pages except the home page. They are in a file of their own because the table is long, and the start does not
 * need it.
 */
export const files = import.meta.glob<{ default: Component }>([
  './{pages,pages-boost,pages-live,topic,b2b}/**/*.vue',
  '!./**/parts/**',
  '!./pages/tab/tab.vue',
])
