import { inject, watch, type InjectionKey } from 'vue'
import type { Page } from './stack'
import { networkType } from './system'

/** The page that contains a component. */
export const PAGE: InjectionKey<Page> = Symbol('page')

/** The query of the page that contains this component. Call it in `data` or `created`. */
export const pageQuery = () => inject(PAGE)!.query

/**
 * Calls `start` whenever the page of this component is shown, and the function that it returns when the page is hidden
 * or closed, or the component is removed.
 */
function whileShown(start: () => () => void) {
  const page = inject(PAGE)!
  watch(
    () => page.isShown,
    (isShown, _before, onEnd) => isShown && onEnd(start()),
    { immediate: true },
  )
}

/** Calls `load` together with the `pageReturn` of the page that contains this component. Call it in `created`. */
export function onPageReturn(load: () => unknown) {
  const page = inject(PAGE)!
  watch(() => page.returns, load)
}

/** Calls `step` whenever the page is shown, and then every `interval` ms. Call it in `created`. */
export function repeat(interval: number, step: () => unknown) {
  whileShown(() => {
    step()
    const timer = setInterval(step, interval)
    return () => clearInterval(timer)
  })
}

/**
 * Repeats a request while the page is shown, `interval` ms after the last reply or error. `request` returns false if
 * there is nothing to ask at the moment. A reply that comes after the page was hidden is ignored. Call it in `created`.
 */
export function poll<Reply>(
  interval: number,
  request: () => Promise<Reply | false> | false,
  handle: (reply: Reply) => unknown = () => {},
) {
  whileShown(() => {
    let hasLeft = false
    let timer = setTimeout(ask, interval)
    async function ask() {
      // Without a network, many requests would show the same error again and again.
      const reply = networkType() !== 'none' && (await request())
      if (hasLeft) return
      timer = setTimeout(ask, interval)
      if (reply) handle(reply)
    }
    return () => {
      hasLeft = true
      clearTimeout(timer)
    }
  })
}
