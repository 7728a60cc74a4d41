import type { ObjectDirective } from 'vue'
import { isCoveredByPage } from './stack'

const holders = new WeakSet<Element>()
const before = new WeakMap<Element, HTMLElement>()

/**
 * The elements that were made inert in each parent. They are remembered because they can move to another parent, as a
 * floating film does when it ends.
 */
const beneath = new WeakMap<Element, HTMLElement[]>()

/** Makes everything below the top layer inert, in whatever order layers open and close. */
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

/** Keeps the keyboard focus inside a sheet or dialog while it is open, and then returns it. */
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
    // A button that is disabled during its request has lost the focus.
    const isLost = activeElement === document.body && !isCoveredByPage(place)
    if (isLost || element.contains(activeElement)) take(place)
  },
}
