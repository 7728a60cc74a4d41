/**
 * Shows and hides elements while a page scrolls, in browsers without `timeline-scope`, such as iPhones before iOS 26.
 * See `.fade` in the styles.
 */
export function fadeBars() {
  if (CSS.supports('timeline-scope', '--page')) return
  const scrolled = ({ target }: Event) => {
    const area = target as HTMLElement
    // Sideways scrolling does not affect them.
    if (area.scrollHeight <= area.clientHeight) return
    for (const bar of area.parentElement?.querySelectorAll<HTMLElement>('.fade, .fade-away') ?? [])
      bar.style.animationDelay = `${-area.scrollTop}s`
  }
  document.addEventListener('scroll', scrolled, { capture: true, passive: true })
}
