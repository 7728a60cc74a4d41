import { markRaw, shallowReactive, type Component } from 'vue'
import type { FeedStyle } from '@/contract/v4homepage'
import ModelStyle9 from './model-style9.vue'
import ModelStyle10 from './model-style10.vue'
import ModelStyle11 from './model-style11.vue'
import ModelStyle28 from './model-style28.vue'

/** These modules are part of the code of the home page; the others load when one of them is needed. */
const topStyles = {
  9: markRaw(ModelStyle9),
  10: markRaw(ModelStyle10),
  11: markRaw(ModelStyle11),
  28: markRaw(ModelStyle28),
}

export type FurtherStyles = Record<Exclude<FeedStyle, keyof typeof topStyles>, Component>

/** The components that have loaded, by style. */
export const styleComponents: Partial<Record<FeedStyle, Component>> = shallowReactive(topStyles)

/** Resolves to false if the code could not be loaded. */
export async function loadStyles(wanted: readonly FeedStyle[]) {
  if (wanted.every((style) => style in styleComponents)) return true
  try {
    const { furtherStyles } = await import('./furtherStyles')
    Object.assign(styleComponents, furtherStyles)
    return true
  } catch {
    return false
  }
}
