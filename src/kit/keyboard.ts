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
