import type { ObjectDirective } from 'vue'
import { isCoveredByPage } from './stack'

const openLayers = new WeakSet<Element>()
const previousFocus = new WeakMap<Element, HTMLElement>()

/**
 * The elements that were made inert in each parent. They are remembered because they can move to another parent, as a
 * floating film does when it ends.
 */
const inertElements = new WeakMap<Element, HTMLElement[]>()

/** Makes everything below the top layer inert, in whatever order layers open and close. */
function updateInert({ parentElement }: Element) {
  const box = parentElement!
  const all = [...box.children] as HTMLElement[]
  const top = all.findLastIndex((one) => openLayers.has(one))
  inertElements.get(box)?.forEach((one) => (one.inert = false))
  const closed = all.filter((_, index) => index < top)
  closed.forEach((one) => (one.inert = true))
  inertElements.set(box, closed)
}

function focusElement(element: HTMLElement) {
  element.focus({ preventScroll: true })
}

/** Moves the focus into a layer that opens, and usually returns it when the layer closes. */
export const trapFocus: ObjectDirective<HTMLElement> = {
  beforeMount(element) {
    previousFocus.set(element, document.activeElement as HTMLElement)
  },
  mounted(element) {
    openLayers.add(element)
    updateInert(element)
    element.tabIndex = -1
    if (!element.contains(document.activeElement)) focusElement(element)
  },
  beforeUnmount(element) {
    openLayers.delete(element)
    updateInert(element)
    const place = previousFocus.get(element)!
    const { activeElement } = document
    // A button that is disabled during its request has lost the focus.
    const isLost = activeElement === document.body && !isCoveredByPage(place)
    if (isLost || element.contains(activeElement)) focusElement(place)
  },
}
