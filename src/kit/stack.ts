import {
  markRaw,
  nextTick,
  shallowReactive,
  shallowRef,
  type Component,
  type ComponentPublicInstance,
} from 'vue'
import { syncHistory, startHistory, type Entry } from './history'
import { hasPendingRequest, isReloadBlocked } from './http'
import { removeMark } from './launch'
import { reloadForRelease } from './release'
import { parseRoute, type Address, type Query } from './route'
import { isUiBusy, toast } from './ui'

/** How the app shows a page, in addition to the page's own styles. */
export interface PageStyle {
  isTabBar?: true
  isNative?: true
  /** The page is a layer over the page that opened it, which stays visible. */
  transparent?: true
  /** "none": the page opens without an animation. */
  animation?: 'none'
  background?: string
  /** Light status-bar text over a dark page. */
  lightText?: true
  disableScroll?: true
  reachBottomDistance?: number
}

export interface Page {
  readonly id: number
  readonly route: string
  readonly query: Query
  readonly style: PageStyle
  /** Set when the page's code has loaded. */
  component: Component | null
  /** The page's code could not be loaded. */
  isBroken: boolean
  vm: ComponentPublicInstance | null
  scroller: HTMLElement | null
  /** Element that had the focus when another page opened. */
  held?: HTMLElement
  phase: 'waiting' | 'entering' | 'open' | 'leaving'
  /** Position among the rendered pages. 0: a tab page that is not on the stack. */
  level: number
  isShown: boolean
  wasShown: boolean
  /** No longer on the stack. The page can still be rendered until the next one is visible. */
  isClosed: boolean
  /** The page was open before a reload, which continues the same visit. */
  isRestored?: true
}

interface PageHooks {
  pageLoad?(query: Query): void
  pageReady?(): void
  pageShow?(): void
  /**
   * Called after `pageShow` when the user returns to the page, from another page or another app, and when an action on
   * the page was refused. Reload here what other users may have changed.
   */
  pageReturn?(): void
  pageHide?(): void
  pageUnload?(): void
  /** Called on every way back except `back()`. Return true to keep the page open. */
  pageBack?(): boolean | void
  pageReachBottom?(): void
  pageScroll?(event: { scrollTop: number }): void
}

type Hook = keyof PageHooks

declare module 'vue' {
  interface ComponentCustomOptions extends PageHooks {}
}

/** Called for every page, in addition to the hooks of the page itself. */
export interface PageObserver {
  load?(page: Page): void
  show?(page: Page): void
  hide?(page: Page): void
  /** Returns true to ignore the back button. */
  back?(page: Page): boolean
  /** Returns true to ignore the forward button, which would open this page again. */
  forward?(route: string): boolean
}

export interface StackSettings {
  entry: string
  styleOf(route: string): PageStyle | undefined
  load(route: string): Promise<Component>
  observer?: PageObserver
}

/** Milliseconds to wait for a page's code. After that the page opens with a placeholder. */
const PATIENCE = 300

/** Title of the window while no page has another one. */
const NAME = '澜禾汇'
/** Milliseconds before the heading of a page is read again. The delay grows, because the content may load slowly. */
const FIRST_PAUSE = 300
const LAST_PAUSE = 10_000

/** Shown for an address that the user typed, or that comes from another version of the app. */
export const UNKNOWN = '暂时打不开这个页面'

let settings: StackSettings
let nextId = 1
const stack = shallowRef<readonly Page[]>([])
const loaded = new Map<string, Component>()

/** How the top page appears: over the last one, in its place, from below it, or without an animation. */
let arrival: 'pushed' | 'instead' | 'beneath' | 'still' = 'still'

/** All pages that are rendered, including hidden tab pages and pages that are closing. */
export const drawnPages = shallowReactive<Page[]>([])

/** The page stack, from bottom to top. */
export function pages(): readonly Page[] {
  return stack.value
}

export function topPage(): Page | undefined {
  return stack.value.at(-1)
}

/** Whether another page covers this element or is about to. Rendering here now would only delay that page. */
export function isCoveredByPage(element: Element) {
  const top = topPage()
  return Boolean(top) && element.isConnected && !top!.scroller?.contains(element)
}

// ---- life cycle of a page ----

export function callHook<H extends Hook>(
  page: Page,
  hook: H,
  ...args: Parameters<NonNullable<PageHooks[H]>>
) {
  const handler = page.vm?.$options[hook] as ((...args: unknown[]) => unknown) | undefined
  // An error in one page must not keep the others from opening and closing.
  try {
    return handler?.apply(page.vm, args)
  } catch (error) {
    console.error(error)
  }
}

function make({ route, query, style }: Pick<Page, 'route' | 'query' | 'style'>): Page {
  return shallowReactive({
    id: nextId++,
    route,
    query,
    style,
    component: loaded.get(route) ?? null,
    isBroken: false,
    vm: null,
    scroller: null,
    phase: 'waiting',
    level: 0,
    isShown: false,
    wasShown: false,
    isClosed: false,
  })
}

async function fetchCode(route: string) {
  const component = markRaw(await settings.load(route))
  loaded.set(route, component)
  return component
}

/** Loads the code of a page that opens, and again if that has failed and the user retries. */
export async function loadPageCode(page: Page) {
  page.isBroken = false
  const impatience = setTimeout(() => {
    if (page === topPage() && arrival !== 'still') reveal(page)
  }, PATIENCE)
  try {
    const component = await fetchCode(page.route)
    if (page.isClosed) return
    page.component = component
  } catch (error) {
    const renewal = reloadForRelease(isBusy)
    // Do not wait for the reload during a recording or an upload: a live stream on a covered page may run for hours.
    if (!isReloadBlocked() && (await renewal)) return
    console.error(error)
    if (page.isClosed) return
    // A tab page has no back button, so the app returns to the page that was left for it.
    const left = page.style.isTabBar && drawnPages.find((one) => one !== page && one.vm && !one.isClosed)
    if (page === topPage() && (left || arrival === 'pushed')) {
      toast('网络错误,请重试')
      return void (left ? settle([left]) : back())
    }
    page.isBroken = true
  } finally {
    clearTimeout(impatience)
  }
  if (page === topPage()) reveal(page)
  else page.phase = 'open'
}

/** Loads the code of pages in advance, one after the other. An error is shown only when the page opens. */
export async function prepare(...routes: string[]) {
  for (const route of routes) if (!loaded.has(route)) await fetchCode(route).catch(() => {})
}

/**
 * Called by the frame when the page's component exists but is not rendered yet, so that `pageLoad` can fill its data.
 */
export function pageCreated(page: Page, vm: ComponentPublicInstance) {
  page.vm = vm
  settings.observer?.load?.(page)
  callHook(page, 'pageLoad', page.query)
}

export function pageMounted(page: Page) {
  callHook(page, 'pageReady')
  if (topPage() === page) show(page)
}

function show(page: Page) {
  if (page.isShown || !page.vm) return
  page.isShown = true
  settings.observer?.show?.(page)
  callHook(page, 'pageShow')
  if (page.wasShown) callHook(page, 'pageReturn')
  page.wasShown = true
}

function hide(page: Page) {
  if (!page.isShown) return
  page.isShown = false
  settings.observer?.hide?.(page)
  callHook(page, 'pageHide')
}

function close(page: Page) {
  hide(page)
  callHook(page, 'pageUnload')
  page.isClosed = true
  if (page.phase === 'waiting') erase(page)
}

// ---- rendered pages ----

function erase(page: Page) {
  const at = drawnPages.indexOf(page)
  if (at >= 0) drawnPages.splice(at, 1)
}

function replaced() {
  return drawnPages.filter((page) => page.isClosed && page.phase !== 'leaving')
}

/** Shows the top page: it slides over the last one, or the last one slides away from it. */
function reveal(page: Page) {
  removeMark()
  if (arrival === 'beneath') {
    const [last, ...others] = replaced().sort((a, b) => b.level - a.level)
    others.forEach(erase)
    if (last?.style.animation === 'none') erase(last)
    else if (last) last.phase = 'leaving'
    page.phase = 'open'
  } else if (page.phase === 'waiting') {
    page.phase = arrival === 'still' || page.style.animation === 'none' ? 'open' : 'entering'
  }
  if (page.phase === 'open') void arrive(page)
  show(page)
}

export function pageEntered(page: Page) {
  if (page.phase === 'entering') page.phase = 'open'
  if (page === topPage()) void arrive(page)
}

/** Called when the page has finished opening. Returns the focus to the element that had it before the page was left. */
async function arrive(page: Page) {
  replaced().forEach(erase)
  await nextTick()
  offer(page.held)
  // Tab pages have the name of the app as their title.
  tell(page, page.style.isTabBar ? 0 : FIRST_PAUSE)
}

/** Keeps the focus if the page itself has set it. */
function offer(place?: HTMLElement) {
  if (document.activeElement === document.body) place?.focus({ preventScroll: true })
}

/**
 * Sets the window title from the page's heading and focuses the heading for screen readers. Repeats while the page
 * loads, because the heading may appear or change later.
 */
function tell(page: Page, pause: number, told?: string) {
  if (page !== topPage()) return
  const headings = pause ? [...(page.scroller?.querySelectorAll('h1') ?? [])] : []
  const heading = headings.find((one) => one.innerText)
  // A heading in a bar that only appears with scrolling is hidden, but also names the page.
  const title = heading?.innerText || headings[0]?.textContent || NAME
  if (title !== told) {
    // The number of unread messages may precede the title.
    document.title = document.title.replace(/^(\(\d+\) )?.*/, (_, count = '') => count + title)
    if (heading) heading.tabIndex = -1
    offer(heading)
  }
  if (pause && pause < LAST_PAUSE) setTimeout(tell, pause, page, pause * 1.5, title)
}

export const pageLeft = erase

/** Replaces the stack: closes pages that are no longer on it, hides the covered ones and shows the top page. */
function settle(next: readonly Page[], { keepTabs = true, animated = true } = {}) {
  const before = stack.value
  const oldTop = before.at(-1)
  const top = next.at(-1)!
  if (oldTop && oldTop !== top) {
    hide(oldTop)
    // The page that is left loses the focus and gets it back later.
    const held = document.activeElement as HTMLElement
    held.blur()
    // A text field does not get it back, because that would open the phone's keyboard.
    oldTop.held = held.matches('input, textarea') ? undefined : held
  }
  stack.value = next
  for (const page of drawnPages.filter((one) => !one.isClosed && !next.includes(one))) {
    if (keepTabs && page.style.isTabBar) page.level = 0
    else close(page)
  }
  next.forEach((page, index) => (page.level = index + 1))
  tellHistory()
  if (oldTop === top) return
  if (!animated) arrival = 'still'
  else if (next.length > before.length) arrival = 'pushed'
  else if (next.length < before.length) arrival = 'beneath'
  else arrival = next.length > 1 ? 'instead' : 'still'
  if (!drawnPages.includes(top)) drawnPages.push(top)
  if (top.component) reveal(top)
  else void loadPageCode(top)
}

// ---- opening and closing ----

interface Target {
  route: string
  query: Query
  style: PageStyle
}

function find(text: string): Target | undefined {
  const target = parseRoute(text, topPage()?.route)
  const style = settings.styleOf(target.route)
  return style && { ...target, style }
}

/** Opens a page on top. Returns false if the route is unknown, or a tab page: only `switchTab` opens those. */
export function push<Text extends string>(text: Address<Text>) {
  const target = find(text)
  if (!target || target.style.isTabBar) return false
  settle([...stack.value, make(target)])
  return true
}

/** Opens a page in place of the top one, or of another one that is still open. */
export function replace<Text extends string>(text: Address<Text>, instead = topPage()) {
  const target = find(text)
  if (!target || !instead || !stack.value.includes(instead)) return false
  if (target.style.isTabBar) return switchTab(text)
  const page = make(target)
  settle(stack.value.map((one) => (one === instead ? page : one)))
  return true
}

/** Shows a tab page and closes all pages except tab pages. Ignores the query of the address. */
export function switchTab<Text extends string>(text: Address<Text>) {
  const target = find(text)
  if (!target?.style.isTabBar) return false
  const open = drawnPages.find((page) => page.route === target.route && !page.isClosed)
  settle([open ?? make({ ...target, query: {} })])
  return true
}

export function relaunch(text: string) {
  const target = find(text)
  if (!target) return false
  settle([make(target)], { keepTabs: false })
  return true
}

/** Calls `pageBack`. Returns true if the page stays open. */
function keepsItself(page: Page) {
  return callHook(page, 'pageBack') === true
}

/** For back buttons in a page: `pageBack` can keep the page open. Returns false if nothing was closed. */
export function goBack() {
  const top = topPage()
  return !!top && !keepsItself(top) && back()
}

/** Closes pages at the top without calling their `pageBack`. The bottom page always stays open. */
export function back(count = 1) {
  const depth = Math.min(count, stack.value.length - 1)
  if (depth < 1) return false
  settle(stack.value.slice(0, -depth))
  return true
}

/** Opens all pages of the stack again, without their data, and closes the hidden tab pages. */
export function renewPages() {
  settle(stack.value.map(make), { keepTabs: false, animated: false })
}

export function scrollPageTo(top: number, animated = true, page = topPage()) {
  page?.scroller?.scrollTo({ top, behavior: animated ? 'smooth' : 'instant' })
}

// ---- layers over a page ----

interface Layer {
  page: Page | undefined
  close(): void
}

const layers: Layer[] = []

/**
 * Lets the back button close a sheet or a dialog before it closes the page. Returns a function to call when the layer
 * is gone. A layer that can open on a covered page passes `box`, the element of that page: the back button then closes
 * it only while its page is on top.
 */
export function closeOnBack(close: () => void, box?: Element | null) {
  const page = box && drawnPages.find(({ scroller }) => scroller?.parentElement === box)
  const layer = { page: page ?? topPage(), close }
  layers.push(layer)
  tellHistory()
  return () => {
    const at = layers.indexOf(layer)
    if (at < 0) return
    layers.splice(at, 1)
    tellHistory()
  }
}

function topLayer() {
  return layers.findLast(({ page }) => page === topPage())
}

/**
 * Whether a reload would interrupt something: a dialog, a sheet, a recording, an upload or a request. Requests do not
 * count while the code of the top page is missing.
 */
const isBusy = () =>
  isUiBusy() ||
  isReloadBlocked() ||
  Boolean(topLayer()) ||
  (hasPendingRequest() && Boolean(topPage()?.component))

function closeLayer() {
  const layer = topLayer()
  layer?.close()
  return Boolean(layer)
}

// ---- buttons and address of the browser ----

/** Below the first page, the back button would leave the app. So a layer over that page gets an entry of its own. */
function tellHistory() {
  const entries: Entry[] = stack.value.map(({ route, query }) => ({ route, query }))
  if (entries.length === 1 && topLayer()) entries.push({ ...entries[0]!, isLayer: true })
  if (entries.length) syncHistory(entries)
}

function pressBack(count: number, isDrawn = false) {
  const top = topPage()!
  if (closeLayer() || settings.observer?.back?.(top) || keepsItself(top)) return false
  settle(stack.value.slice(0, -count), { animated: !isDrawn })
  return true
}

function pressForward(entries: readonly Entry[]) {
  if (entries.some(({ route }) => settings.observer?.forward?.(route))) return
  settle([...stack.value, ...pagesOf(entries)])
}

function pagesOf(entries: readonly Entry[]) {
  return entries.flatMap(({ route, query, isLayer }) => {
    const style = settings.styleOf(route)
    return style && !isLayer ? [make({ route, query, style })] : []
  })
}

/**
 * Opens the page that the address names, and after a reload also the pages below it. Without an address, opens the
 * entry page.
 */
export function startPages(given: StackSettings) {
  settings = given
  const opened = startHistory({
    back: pressBack,
    forward: pressForward,
    open: (address) => push(address) || relaunch(address) || toast(UNKNOWN),
  })
  window.addEventListener('keydown', (event) => event.key === 'Escape' && closeLayer())
  // The build sends this event for every part of the app that could not be loaded.
  window.addEventListener('vite:preloadError', () => void reloadForRelease(isBusy))
  document.addEventListener('visibilitychange', () => {
    const top = topPage()
    if (!top) return
    if (document.hidden) hide(top)
    else show(top)
  })
  const first = find(opened.address)
  if (!first && parseRoute(opened.address).route) toast(UNKNOWN)
  const remembered = first && opened.pages ? pagesOf(opened.pages) : []
  settle(remembered.length ? remembered : [make(first ?? find(`/${settings.entry}`)!)], { animated: false })
  for (const page of remembered) page.isRestored = true
}
