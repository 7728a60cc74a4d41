const TAPPABLE = '[role=button], [role=link]'

/** Whether a key belongs to the input method, such as Enter for a suggestion. Safari shows this only by the code 229. */
export const isForInputMethod = (event: KeyboardEvent) => event.isComposing || event.keyCode === 229

/** Lets Enter and Space tap elements that only have the role of a button or a link. */
export function startKeyboard() {
  document.addEventListener('keydown', (event) => {
    const target = event.target as HTMLElement
    if (!/^(Enter| )$/.test(event.key) || !target.matches(TAPPABLE)) return
    event.preventDefault()
    target.click()
  })
}

/**
 * Limits an element to the area above the phone's keyboard, so that both its top and an input at its foot stay visible.
 * Returns a function that ends this.
 */
export function fitAboveKeyboard(element: HTMLElement) {
  const view = window.visualViewport
  if (!view) return () => {}
  const fit = () => {
    // The visible area is also smaller while the user has zoomed in.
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
