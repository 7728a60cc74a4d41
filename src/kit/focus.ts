import type { ObjectDirective } from 'vue'
import { isCoveredByPage } from './stack'

/** What lies over others and has the keyboard. */
const holders = new WeakSet<Element>()
/** Who had it before. */
const before = new WeakMap<Element, HTMLElement>()

/** What cannot be reached in a box. It may have moved elsewhere since, as a floating film does that ends. */
const beneath = new WeakMap<Element, HTMLElement[]>()

/** Nothing beneath the uppermost of them can be reached, in whatever order they come and go. */
function closeOff({ parentElement }: Element) {
  const box = parentElement!
  const all = [...box.children] as HTMLElement[]
  const top = all.findLastIndex((one) => holders.has(one))
  beneath.get(box)?.forEach((one) => (one.inert = false))
  const closed = all.filter((_, index) => index < top)
  closed.forEach((one) => (one.inert = true))
  beneath.set(box, closed)
}

function take(element: HTMLElement) {
  element.focus({ preventScroll: true })
}

/** Keeps the keyboard inside a sheet or dialog while it is open, and gives it back afterwards. */
export const trapFocus: ObjectDirective<HTMLElement> = {
  beforeMount(element) {
    before.set(element, document.activeElement as HTMLElement)
  },
  mounted(element) {
    holders.add(element)
    closeOff(element)
    element.tabIndex = -1
    if (!element.contains(document.activeElement)) take(element)
  },
  beforeUnmount(element) {
    holders.delete(element)
    closeOff(element)
    const place = before.get(element)!
    const { activeElement } = document
    // A button that waits for an answer is locked, and has lost it.
    const isLost = activeElement === document.body && !isCoveredByPage(place)
    if (isLost || element.contains(activeElement)) take(place)
  },
}
