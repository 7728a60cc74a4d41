import type { Component } from 'vue'

type Instance<Content> = Content extends new (...args: never[]) => infer One ? One : never

/** A tab of the main page whose code loads later. The type of `update` is checked against the loaded component. */
export interface LazyTabContent<Content extends Component = Component> {
  number: number
  /** Title of the bar that is shown until the code has loaded. */
  title?: string
  /** Shape of the skeleton that is shown while the code loads. */
  shape?: 'cart' | 'cards' | 'mine'
  load(): Promise<{ default: Content }>
  update(content: Instance<Content>): void
  isShowOppenApp?: boolean
}

export function lazyTab<Content extends Component>(content: LazyTabContent<Content>) {
  return content as unknown as LazyTabContent & { update(content: unknown): void }
}
