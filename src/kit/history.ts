import { route, type Query } from './route'

/**
 * One page in the browser's history. Each entry there contains all pages up to its own, so that the browser's buttons
 * work and a reload restores every page.
 */
export interface Entry {
  route: string
  query: Query
  /** Not a page, but a layer over the first one: going back closes the layer and not the app. */
  isLayer?: true
}

/** What to do when the user presses the browser's buttons or enters an address. */
export interface UserMoves {
  /** Returns false if the top page stays open. `isAnimated`: the browser has already animated the step back. */
  back(count: number, isDrawn: boolean): boolean
  forward(entries: Entry[]): void
  open(address: string): void
}

/** Milliseconds after which a step is given up: the browser may no longer have the entry. */
const MOVE_LIMIT = 500
const LOOK_EVERY = 10

let moves: UserMoves
let wanted: readonly Entry[] = []
/** Number of pages in the current entry of the browser. */
let depth = 1
let isMoving = false
let limit: ReturnType<typeof setTimeout>

function write(how: 'pushState' | 'replaceState') {
  const pages = wanted.slice(0, depth)
  const top = pages.at(-1)!
  history[how](pages, '', `#${route(`/${top.route}`, top.query)}`)
}

function go(steps: number) {
  isMoving = true
  limit = setTimeout(() => {
    isMoving = false
    depth = wanted.length
    write('replaceState')
  }, MOVE_LIMIT)
  // Browsers discard the oldest of many entries, and ignore a step beyond the first one.
  history.go(Math.max(steps, 1 - history.length))
}

function settle() {
  if (isMoving) return
  if (depth > wanted.length) return go(wanted.length - depth)
  write('replaceState')
  while (depth < wanted.length) {
    depth++
    write('pushState')
  }
}

/** Brings the browser's history in line with the open pages, from bottom to top. */
export function syncHistory(pages: readonly Entry[]) {
  wanted = pages
  settle()
}

/** Resolves when no history step is pending: the browser would drop a navigation that starts during one. */
export async function whenHistorySettled() {
  while (isMoving) await new Promise((go) => setTimeout(go, LOOK_EVERY))
}

function popped({ state, hasUAVisualTransition }: PopStateEvent) {
  const isOwnMove = isMoving
  clearTimeout(limit)
  const pages = entriesOf(state)
  // An entry without pages is an address that the user typed, or a link inside a page.
  depth = pages?.length ?? depth + 1
  const missing = wanted.length - depth
  let stays = false
  // While the page stack changes, nothing is written. That happens once, below.
  isMoving = true
  if (!pages) moves.open(location.hash.slice(1))
  else if (missing > 0 && !isOwnMove) stays = !moves.back(missing, hasUAVisualTransition)
  else if (missing < 0 && !isOwnMove) moves.forward(pages.slice(wanted.length))
  isMoving = false
  if (stays && depth < wanted.length) go(wanted.length - depth)
  else settle()
}

function entriesOf(state: unknown) {
  return Array.isArray(state) && state.length ? (state as Entry[]) : null
}

/** Starts to listen. Returns the address that was opened and, after a reload, the pages that were open. */
export function startHistory(given: UserMoves) {
  moves = given
  window.addEventListener('popstate', popped)
  const pages = entriesOf(history.state)
  depth = pages?.length ?? 1
  return { address: location.hash.slice(1), pages }
}
