import type { Component } from 'vue'

type Instance<Content> = Content extends new (...args: never[]) => infer One ? One : never

/** A content of the tab page whose code comes later. `update` is checked against the component that is fetched. */
export interface LazyTabContent<Content extends Component = Component> {
  number: number
  /** Of its title bar, which stands before the code is there. */
  title?: string
  /** Of the skeleton that stands below it meanwhile. */
  shape?: 'cart' | 'cards' | 'mine'
  load(): Promise<{ default: Content }>
  update(content: Instance<Content>): void
  isShowOppenApp?: boolean
}

export function lazyTab<Content extends Component>(content: LazyTabContent<Content>) {
  return content as unknown as LazyTabContent & { update(content: unknown): void }
}
