import { markRaw, shallowReactive, type Component } from 'vue'
import type { FeedStyle } from '@/contract/v4homepage'
import ModelStyle9 from './model-style9.vue'
import ModelStyle10 from './model-style10.vue'
import ModelStyle11 from './model-style11.vue'
import ModelStyle28 from './model-style28.vue'

/** Modules at the top of a feed are part of the page; the others load when they are needed. */
const firstStyles = {
  9: markRaw(ModelStyle9),
  10: markRaw(ModelStyle10),
  11: markRaw(ModelStyle11),
  28: markRaw(ModelStyle28),
}

export type FurtherStyles = Record<Exclude<FeedStyle, keyof typeof firstStyles>, Component>

/** The components that have loaded, by style. */
export const styles: Partial<Record<FeedStyle, Component>> = shallowReactive(firstStyles)

/** Resolves to false if the code could not be loaded. */
export async function bringStyles(wanted: readonly FeedStyle[]) {
  if (wanted.every((style) => style in styles)) return true
  try {
    const { furtherStyles } = await import('./furtherStyles')
    Object.assign(styles, furtherStyles)
    return true
  } catch {
    return false
  }
}
