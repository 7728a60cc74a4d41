const TAPPED = '[role=button], [role=link]'

/** Whatever calls itself a button or a link answers the keyboard like one, also where it is no such element. */
export function startKeyboard() {
  document.addEventListener('keydown', (event) => {
    const target = event.target as HTMLElement
    if (!/^(Enter| )$/.test(event.key) || !target.matches(TAPPED)) return
    event.preventDefault()
    target.click()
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
