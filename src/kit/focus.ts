import type { ObjectDirective } from 'vue'

/** What lies over others and has the keyboard. */
const holders = new WeakSet<Element>()
/** Who had it before. */
const before = new WeakMap<Element, HTMLElement>()

/** Nothing beneath the uppermost of them can be reached, in whatever order they come and go. */
function closeOff({ parentElement }: Element) {
  const all = [...parentElement!.children] as HTMLElement[]
  const top = all.findLastIndex((one) => holders.has(one))
  all.forEach((one, index) => (one.inert = index < top))
}

function take(element: HTMLElement) {
  element.focus({ preventScroll: true })
}

/** Keeps the keyboard inside a sheet or dialog while it is open, and gives it back afterwards. */
export const holdsFocus: ObjectDirective<HTMLElement> = {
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
    if (element.contains(document.activeElement)) take(before.get(element)!)
  },
}
