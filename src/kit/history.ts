import { route, type Query } from './route'

/**
 * The browser's history follows the page stack: one entry for each page, which names the pages up to it. So the
 * browser's buttons work, and a reload finds every page again.
 */
export interface Entry {
  route: string
  query: Query
  /** No page of its own but what lies over the first one, so that a back press closes it and not the app. */
  isLayer?: true
}

/** What the person at the browser asks for. */
export interface UserMoves {
  /** False when the page on top stays. `isDrawn`: the browser has shown the way back itself. */
  back(count: number, isDrawn: boolean): boolean
  forward(entries: Entry[]): void
  open(address: string): void
}

/** An entry that the browser no longer has is never reached. */
const MOVE_LIMIT = 500
const LOOK_EVERY = 10

let moves: UserMoves
let wanted: readonly Entry[] = []
/** The number of pages that the browser's present entry stands for. */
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
  // Browsers forget the oldest of many entries, and a way beyond the first leads nowhere.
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

/** Brings the history in line with the pages, bottom to top. */
export function syncHistory(pages: readonly Entry[]) {
  wanted = pages
  settle()
}

/** Another address that is asked for while the browser still steps from page to page would be given up for the step. */
export async function whenHistorySettled() {
  while (isMoving) await new Promise((go) => setTimeout(go, LOOK_EVERY))
}

function popped({ state, hasUAVisualTransition }: PopStateEvent) {
  const isOwnMove = isMoving
  clearTimeout(limit)
  const pages = entriesOf(state)
  // An entry without pages is an address that somebody typed, or a link inside a page.
  depth = pages?.length ?? depth + 1
  const missing = wanted.length - depth
  let stays = false
  // Whatever the page stack makes of it is written once, below.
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

/** Starts listening. Gives the address that was opened and, after a reload, the pages that were open. */
export function startHistory(given: UserMoves) {
  moves = given
  window.addEventListener('popstate', popped)
  const pages = entriesOf(history.state)
  depth = pages?.length ?? 1
  return { address: location.hash.slice(1), pages }
}
