import type { ObjectDirective } from 'vue'

/** What lies over the pages and has the keyboard, the uppermost last. */
const holders: HTMLElement[] = []
/** Who had it before. */
const before = new WeakMap<HTMLElement, HTMLElement>()

function hold({ target }: FocusEvent) {
  const top = holders.findLast((holder) => !holder.closest('[inert]'))
  const isBeneath = (target as Element).closest('.page') && !top?.contains(target as Element)
  if (top && isBeneath) take(top)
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
    if (!holders.length) document.addEventListener('focusin', hold)
    holders.push(element)
    element.tabIndex = -1
    if (!element.contains(document.activeElement)) take(element)
  },
  beforeUnmount(element) {
    holders.splice(holders.indexOf(element), 1)
    if (!holders.length) document.removeEventListener('focusin', hold)
    if (element.contains(document.activeElement)) take(before.get(element)!)
  },
}
