import type { Page } from './stack'

/** Window title of tab pages, and of pages without a heading. */
const APP_NAME = '澜禾汇'
/** Milliseconds before the heading of a page is read again. The delay grows, because the content may load slowly. */
const FIRST_DELAY = 300
const MAX_DELAY = 10_000

/** Keeps the focus if the page itself has set it. */
function restoreFocus(place?: HTMLElement) {
  if (document.activeElement === document.body) place?.focus({ preventScroll: true })
}

/**
 * Returns the focus to where it was on the page. Sets the window title from the page's heading, and focuses the heading
 * for screen readers if nothing else has the focus. Repeats for some seconds while `isOnTop()`, because the heading may
 * appear or change later.
 */
export function announcePage(page: Page, isOnTop: () => boolean) {
  restoreFocus(page.lastFocus)
  const { isTabBar } = page.style
  let lastTitle: string | undefined
  function readHeading(delay: number) {
    if (!isOnTop()) return
    const headings = isTabBar ? [] : [...(page.scroller?.querySelectorAll('h1') ?? [])]
    const heading = headings.find((one) => one.innerText)
    // A heading in a bar that only appears with scrolling is hidden, but also names the page.
    const title = heading?.innerText || headings[0]?.textContent || APP_NAME
    if (title !== lastTitle) {
      // The number of unread messages may precede the title.
      document.title = document.title.replace(/^(\(\d+\) )?.*/, (_, count = '') => count + title)
      if (heading) heading.tabIndex = -1
      restoreFocus(heading)
    }
    lastTitle = title
    if (!isTabBar && delay < MAX_DELAY) setTimeout(readHeading, delay, delay * 1.5)
  }
  readHeading(FIRST_DELAY)
}
