/** The nearest scroll area that contains an element; null if there is none. */
export function findScroller(element: Element): HTMLElement | null {
  let parent = element.parentElement
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement
  return parent
}

/**
 * False for an element that is not rendered, such as one on a covered page: animating it is wasted work. Always true in
 * browsers without `checkVisibility`.
 */
export const isRendered = (element: Element) => element.checkVisibility?.() ?? true

function findStickyBar(list: Element, area: Element) {
  for (let part: Element | null = list; part && part !== area; part = part.parentElement)
    for (let bar = part.previousElementSibling; bar; bar = bar.previousElementSibling)
      if (getComputedStyle(bar).position === 'sticky') return bar
}

/** Scrolls back to the beginning of a list if a sticky bar hides it. */
export function scrollToBeginning(list: Element) {
  const area = findScroller(list)
  const bar = area && findStickyBar(list, area)
  const hidden = bar ? bar.getBoundingClientRect().bottom - list.getBoundingClientRect().top : 0
  if (hidden > 0) area!.scrollBy({ top: -hidden, behavior: 'instant' })
}

/**
 * Reports whether an element is visible, and again when that changes. With `ahead`, it counts as visible from that many
 * px before it scrolls in. Callers that know its scroll area can pass it as `area`. Returns a function that stops this.
 */
export function watchVisibility(
  element: Element,
  listener: (isSeen: boolean) => void,
  ahead = 0,
  area = ahead ? findScroller(element) : null,
) {
  const observer = new IntersectionObserver((entries) => listener(entries.at(-1)!.isIntersecting), {
    // Elements that are cut off count as hidden anyway. Only the margin needs the scroll area.
    root: area,
    rootMargin: `${ahead}px`,
  })
  observer.observe(element)
  return () => observer.disconnect()
}

/** Beginning and end of the screen, measured from the top of an element, and the width of the element, in px. */
export function measurePosition(element: Element): [start: number, end: number, width: number] {
  const { top, width } = element.getBoundingClientRect()
  return [-top, innerHeight - top, width]
}

/** Reports during scrolling what `measurePosition` returns. Returns a function that stops this. */
export function watchPosition(
  element: Element,
  listener: (start: number, end: number, width: number) => void,
) {
  let isDue = false
  const look = () => {
    isDue = false
    const [start, end, width] = measurePosition(element)
    // With `display: none`, an element has no position.
    if (width) listener(start, end, width)
  }
  // Waits until the frame is rendered. Before that, the browser would have to compute the layout for these positions.
  const scrolled = ({ target }: Event) => {
    // Any scroll area that contains the element can move it.
    if (isDue || !(target as Node).contains(element)) return
    isDue = true
    setTimeout(look)
  }
  addEventListener('scroll', scrolled, { capture: true, passive: true })
  return () => removeEventListener('scroll', scrolled, { capture: true })
}

/** Milliseconds after a scroll event during which something counts as scrolling. */
const SCROLL_END_DELAY = 150
let lastScroll = -Infinity
globalThis.document?.addEventListener('scroll', () => (lastScroll = performance.now()), {
  capture: true,
  passive: true,
})

/**
 * Reports when something starts to scroll, and when nothing has scrolled for `delay` ms. Returns a function that stops
 * this.
 */
export function watchScrolling(listener: (isScrolling: boolean) => void, delay: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const scrolled = () => {
    if (timer) clearTimeout(timer)
    else listener(true)
    timer = setTimeout(() => {
      timer = undefined
      listener(false)
    }, delay)
  }
  addEventListener('scroll', scrolled, { capture: true, passive: true })
  return () => {
    removeEventListener('scroll', scrolled, { capture: true })
    clearTimeout(timer)
  }
}

export function isScrolling() {
  return performance.now() - lastScroll < SCROLL_END_DELAY
}
