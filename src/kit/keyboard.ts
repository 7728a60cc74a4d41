const TAPPED = '[role=button], [role=link]'

/** Whatever calls itself a button or a link is one for the keyboard too, also where it is no such element. */
export function startKeyboard() {
  document.addEventListener('keydown', (event) => {
    const { key, target } = event
    if (key === 'Tab') {
      for (const element of document.querySelectorAll<HTMLElement>(TAPPED)) element.tabIndex = 0
    } else if ((key === 'Enter' || key === ' ') && (target as Element).matches(TAPPED)) {
      event.preventDefault()
      ;(target as HTMLElement).click()
    }
  })
}

/**
 * Fits an element into what the phone's own keyboard leaves of the screen, so that an input at its foot stays in sight
 * and its head too. Gives the way to stop.
 */
export function fitAboveKeyboard(element: HTMLElement) {
  const view = window.visualViewport
  if (!view) return () => {}
  const fit = () => {
    // Whoever zooms in wants to see a part of it.
    const isCovered = view.scale === 1 && view.height < window.innerHeight - 1
    element.style.height = isCovered ? `${view.height}px` : ''
    element.style.transform = isCovered && view.offsetTop ? `translateY(${view.offsetTop}px)` : ''
  }
  view.addEventListener('resize', fit)
  view.addEventListener('scroll', fit)
  return () => {
    view.removeEventListener('resize', fit)
    view.removeEventListener('scroll', fit)
  }
}
