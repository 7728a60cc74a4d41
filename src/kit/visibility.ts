/** The scroll area that moves an element, or nothing when that is the window. */
export function scrollerOf(element: Element): HTMLElement | null {
  let parent = element.parentElement
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement
  return parent
}

/** False under another page: who moves there moves for nobody. Older iPhones can't tell, and draw it all. */
export const isDrawn = (element: Element) => element.checkVisibility?.() ?? true

/** The nearest bar before a list that stays on the screen while the list scrolls. */
function barOver(list: Element, area: Element) {
  for (let part: Element | null = list; part && part !== area; part = part.parentElement)
    for (let bar = part.previousElementSibling; bar; bar = bar.previousElementSibling)
      if (getComputedStyle(bar).position === 'sticky') return bar
}

/** Who has scrolled into a list sees its beginning again, right below the bar that stays over it. */
export function showBeginning(list: Element) {
  const area = scrollerOf(list)
  const bar = area && barOver(list, area)
  const hidden = bar ? bar.getBoundingClientRect().bottom - list.getBoundingClientRect().top : 0
  if (hidden > 0) area!.scrollBy({ top: -hidden, behavior: 'instant' })
}

/**
 * Tells whether an element is in sight, once now and then at every change. `ahead` counts it as in sight that many
 * px before it scrolls in; who watches again and again in the same scroll area names it. Gives the way to stop
 * watching.
 */
export function watchVisibility(
  element: Element,
  listener: (isSeen: boolean) => void,
  ahead = 0,
  area = ahead ? scrollerOf(element) : null,
) {
  const observer = new IntersectionObserver((entries) => listener(entries.at(-1)!.isIntersecting), {
    // What is cut off counts as out of sight anyway; only a margin needs the scroll area.
    root: area,
    rootMargin: `${ahead}px`,
  })
  observer.observe(element)
  return () => observer.disconnect()
}

/**
 * Tells while scrolling how far down an element the screen begins and ends, and how wide the element is, in px. Gives
 * the way to stop.
 */
export function watchScreen(element: Element, listener: (start: number, end: number, width: number) => void) {
  let isDue = false
  const look = () => {
    isDue = false
    const { top, width } = element.getBoundingClientRect()
    // What is hidden has no place.
    if (width) listener(-top, innerHeight - top, width)
  }
  // Once the frame is drawn the browser knows all places; before that it would have to lay out for the answer.
  const scrolled = ({ target }: Event) => {
    // Whichever area moves it: that need not be looked for.
    if (isDue || !(target as Node).contains(element)) return
    isDue = true
    setTimeout(look)
  }
  addEventListener('scroll', scrolled, { capture: true, passive: true })
  return () => removeEventListener('scroll', scrolled, { capture: true })
}

/** A picture or two after its last step a scrolling has come to its end. */
const REST = 150
let lastScroll = -Infinity
globalThis.document?.addEventListener('scroll', () => (lastScroll = performance.now()), {
  capture: true,
  passive: true,
})

/** Tells when something begins to be scrolled and when it has come to rest so many ms ago. Gives the way to stop. */
export function watchScrolling(listener: (isScrolling: boolean) => void, rest: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const scrolled = () => {
    if (timer) clearTimeout(timer)
    else listener(true)
    timer = setTimeout(() => {
      timer = undefined
      listener(false)
    }, rest)
  }
  addEventListener('scroll', scrolled, { capture: true, passive: true })
  return () => {
    removeEventListener('scroll', scrolled, { capture: true })
    clearTimeout(timer)
  }
}

/** Something is being scrolled: whatever else moves would make that stutter. */
export function isScrolling() {
  return performance.now() - lastScroll < REST
}
