import { route, type Query } from './route'

/**
 * A page as it is saved in the browser's history. Each history entry contains all pages up to its own, so that the
 * browser's buttons work and a reload restores these pages.
 */
export interface HistoryPage {
  route: string
  query: Query
  /** Not a page, but a layer over the first page: going back must not leave the app. */
  isLayer?: true
}

/** Called when the user changes the browser's history, such as by its buttons or a link inside a page. */
export interface HistoryHandlers {
  /** Returns false if the top page stays open. */
  handleBack(count: number, isAlreadyAnimated: boolean): boolean
  handleForward(entries: HistoryPage[]): void
  open(address: string): void
}

/** Milliseconds after which a step is given up: the browser may no longer have the entry. */
const STEP_TIMEOUT = 500
const CHECK_INTERVAL = 10

let handlers: HistoryHandlers
let openPages: readonly HistoryPage[] = []
/** Number of pages in the current entry of the browser. */
let depth = 1
let isMoving = false
let stepTimer: ReturnType<typeof setTimeout>

function writeEntry(how: 'pushState' | 'replaceState') {
  const pages = openPages.slice(0, depth)
  const top = pages.at(-1)!
  history[how](pages, '', `#${route(`/${top.route}`, top.query)}`)
}

function startStep(steps: number) {
  isMoving = true
  stepTimer = setTimeout(() => {
    isMoving = false
    depth = openPages.length
    writeEntry('replaceState')
  }, STEP_TIMEOUT)
  // Browsers discard the oldest of many entries, and ignore a step beyond the first one.
  history.go(Math.max(steps, 1 - history.length))
}

function updateEntries() {
  if (isMoving) return
  if (depth > openPages.length) return startStep(openPages.length - depth)
  writeEntry('replaceState')
  while (depth < openPages.length) {
    depth++
    writeEntry('pushState')
  }
}

/** Brings the browser's history in line with the open pages, from bottom to top. */
export function syncHistory(pages: readonly HistoryPage[]) {
  openPages = pages
  updateEntries()
}

/** Resolves when no history step is pending: the browser would drop a navigation that starts during one. */
export async function whenHistorySettled() {
  while (isMoving) await new Promise((done) => setTimeout(done, CHECK_INTERVAL))
}

function handlePopState({ state, hasUAVisualTransition }: PopStateEvent) {
  const isOwnMove = isMoving
  clearTimeout(stepTimer)
  const pages = savedPages(state)
  // An entry without pages is an address that the user typed, or a link inside a page.
  depth = pages?.length ?? depth + 1
  const missing = openPages.length - depth
  let isPageKept = false
  // Prevents updates while the handlers change the page stack. One update follows below.
  isMoving = true
  if (!pages) handlers.open(location.hash.slice(1))
  else if (missing > 0 && !isOwnMove) isPageKept = !handlers.handleBack(missing, hasUAVisualTransition)
  else if (missing < 0 && !isOwnMove) handlers.handleForward(pages.slice(openPages.length))
  isMoving = false
  if (isPageKept && depth < openPages.length) startStep(openPages.length - depth)
  else updateEntries()
}

function savedPages(state: unknown) {
  return Array.isArray(state) && state.length ? (state as HistoryPage[]) : null
}

/** Starts to listen. Returns the address that was opened, and the pages in its history entry; null if it has none. */
export function startHistory(given: HistoryHandlers) {
  handlers = given
  window.addEventListener('popstate', handlePopState)
  const pages = savedPages(history.state)
  depth = pages?.length ?? 1
  return { address: location.hash.slice(1), pages }
}
