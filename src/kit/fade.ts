/**
 * Moves the bars that gain their ground while a page scrolls, for browsers that can't tie an animation to that: iPhones
 * before iOS 26, and Firefox. See `.fade` in the styles.
 */
export function fadeBars() {
  if (CSS.supports('animation-timeline', '--page')) return
  const scrolled = ({ target }: Event) => {
    const area = target as HTMLElement
    // What scrolls sideways moves no bar.
    if (area.scrollHeight <= area.clientHeight) return
    for (const bar of area.parentElement?.querySelectorAll<HTMLElement>('.fade, .fade-away') ?? [])
      bar.style.animationDelay = `${-area.scrollTop}s`
  }
  document.addEventListener('scroll', scrolled, { capture: true, passive: true })
}
