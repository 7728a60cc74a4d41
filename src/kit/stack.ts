import {
  markRaw,
  nextTick,
  shallowReactive,
  shallowRef,
  watch,
  type Component,
  type ComponentPublicInstance,
} from 'vue'
import { syncHistory, startHistory, type HistoryPage } from './history'
import { hasPendingRequest, isReloadBlocked } from './http'
import { isForInputMethod } from './keyboard'
import { removeLogo } from './launch'
import { announcePage } from './pageTitle'
import { reloadForRelease } from './release'
import { parseRoute, type Address, type Query } from './route'
import { networkType, onNetworkBack } from './system'
import { openingTap, type Tap } from './tappedCard'
import { addLayer, blockTaps, isUiBusy, layers, toast } from './ui'

/** How the app shows a page, in addition to the page's own styles. */
export interface PageStyle {
  isTabBar?: true
  isNative?: true
  /** The page that opened this one stays visible below it, but not after a reload. */
  transparent?: true
  /** "none": the page opens without an animation. */
  animation?: 'none'
  background?: string
  /** Light status-bar text over a dark page. Has no effect in a browser. */
  lightText?: true
  disableScroll?: true
  reachBottomDistance?: number
}

export interface Page {
  readonly id: number
  readonly route: string
  readonly query: Query
  readonly style: PageStyle
  /** Kept, because the page's code may take long to load. */
  readonly openingTap: Tap
  /** Set when the page's code has loaded. */
  component: Component | null
  /** The page's code could not be loaded. */
  isBroken: boolean
  vm: ComponentPublicInstance | null
  scroller: HTMLElement | null
  /** Element that can get the focus again when the user returns to the page. */
  lastFocus?: HTMLElement
  phase: 'waiting' | 'entering' | 'open' | 'leaving'
  /** Position on the stack, from 1. A closing page keeps its last one. 0: a tab page that is not on the stack. */
  level: number
  isShown: boolean
  wasShown: boolean
  /** How often `pageReturn` was called. */
  returns: number
  /** A closed page may still be rendered. */
  isClosed: boolean
  /** The page was open before a reload, which continues the same visit. */
  isRestored?: true
}

interface PageHooks {
  pageLoad?(query: Query): void
  pageReady?(): void
  pageShow?(): void
  /**
   * Called after `pageShow` when the user returns to the page, from another page or another app, and usually when a
   * write request of the page has failed. Reload here what other users may have changed. If the phone is offline when
   * the user returns, it is called again when the network is back, unless the page is hidden by then.
   */
  pageReturn?(): void
  pageHide?(): void
  pageUnload?(): void
  /** Called by `goBack()` and usually by the back button, but not by `back()`. Return true to keep the page open. */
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
  /** Whether to ignore the back button. */
  isBackIgnored?(page: Page): boolean
  /** Whether to ignore the forward button, which would open this page again. */
  isForwardIgnored?(route: string): boolean
}

export interface StackSettings {
  entry: string
  styleOf(route: string): PageStyle | undefined
  load(route: string): Promise<Component>
  observer?: PageObserver
}

/** Milliseconds before a placeholder can appear for a page whose code is loading. */
const PLACEHOLDER_DELAY = 300

/** Message for an address that the app does not open. */
export const UNKNOWN_PAGE = '暂时打不开这个页面'

let settings: StackSettings
let nextId = 1
const stack = shallowRef<readonly Page[]>([])
const loadedCode = new Map<string, Component>()

/** How the top page appears: over the last one, in its place, from below it, or without an animation. */
let arrival: 'pushed' | 'instead' | 'beneath' | 'still' = 'still'

/** All pages that are rendered, including hidden tab pages and pages that are closing. */
export const renderedPages = shallowReactive<Page[]>([])

/** The page stack, from bottom to top. */
export function pages(): readonly Page[] {
  return stack.value
}

export function topPage(): Page | undefined {
  return stack.value.at(-1)
}

/**
 * Whether an element of the document is outside the scroll area of the top page, as on a page that another one covers
 * or is about to cover.
 */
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
  if (hook === 'pageReturn') page.returns++
  const handler = page.vm?.$options[hook] as ((...args: unknown[]) => unknown) | undefined
  // An error in one page must not keep the others from opening and closing.
  try {
    return handler?.apply(page.vm, args)
  } catch (error) {
    console.error(error)
  }
}

function createPage({ route, query, style }: Pick<Page, 'route' | 'query' | 'style'>): Page {
  return shallowReactive({
    id: nextId++,
    route,
    query,
    style,
    openingTap: openingTap(),
    component: loadedCode.get(route) ?? null,
    isBroken: false,
    vm: null,
    scroller: null,
    phase: 'waiting',
    level: 0,
    isShown: false,
    wasShown: false,
    returns: 0,
    isClosed: false,
  })
}

async function loadCode(route: string) {
  const component = markRaw(await settings.load(route))
  loadedCode.set(route, component)
  return component
}

/** Loads the code of a page that opens, and again if that has failed and the user retries. */
export async function loadPageCode(page: Page) {
  page.isBroken = false
  const placeholderTimer = setTimeout(() => {
    // A page that was replaced by a tab page is closed, but would still be visible.
    const hasReplacedPage = page.style.isTabBar && replacedPages().length > 0
    if (page === topPage() && (arrival !== 'still' || hasReplacedPage)) reveal(page)
  }, PLACEHOLDER_DELAY)
  // Between tab pages, the previous one stays visible until the next one has loaded.
  const previousTab =
    page.style.isTabBar && renderedPages.find((one) => one !== page && one.vm && !one.isClosed)
  try {
    const code = loadCode(page.route)
    const component = await (previousTab ? blockTaps(code) : code)
    if (page.isClosed) return
    if (previousTab && !component && page === topPage()) return updateStack([previousTab])
    page.component = component
  } catch (error) {
    const reload = reloadForRelease(isBusy)
    // Do not wait for the reload during a recording or an upload: a live stream on a covered page may run for hours.
    if (!isReloadBlocked() && (await reload)) return
    console.error(error)
    if (page.isClosed) return
    // A tab page has no back button.
    if (page === topPage() && (previousTab || arrival === 'pushed')) {
      toast('网络错误,请重试')
      return void (previousTab ? updateStack([previousTab]) : back())
    }
    page.isBroken = true
  } finally {
    clearTimeout(placeholderTimer)
  }
  if (page === topPage()) reveal(page)
  else page.phase = 'open'
}

/** Loads the code of pages in advance, one after the other. An error is shown only when the page opens. */
export async function preloadPages(...routes: string[]) {
  for (const route of routes) if (!loadedCode.has(route)) await loadCode(route).catch(() => {})
}

/**
 * Called by the frame when the page's component exists but is not rendered yet, so that `pageLoad` can fill its data.
 */
export function pageCreated(page: Page, vm: ComponentPublicInstance) {
  page.vm = vm
  settings.observer?.load?.(page)
  // A copy: the query also identifies the page in the browser's history and in saved forms.
  callHook(page, 'pageLoad', { ...page.query })
}

export function pageMounted(page: Page) {
  callHook(page, 'pageReady')
  if (topPage() === page) show(page)
}

let stopWaiting = () => {}

function callReturn(page: Page) {
  stopWaiting()
  callHook(page, 'pageReturn')
  // A phone that has just woken up is often offline for some seconds.
  if (networkType() !== 'none') return
  stopWaiting = onNetworkBack(() => {
    stopWaiting()
    if (page.isShown) callHook(page, 'pageReturn')
  })
}

function show(page: Page) {
  // The page is shown when the user returns to the app.
  if (page.isShown || !page.vm || document.hidden) return
  page.isShown = true
  settings.observer?.show?.(page)
  callHook(page, 'pageShow')
  if (page.wasShown) callReturn(page)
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
  if (page.phase === 'waiting') removeRendered(page)
}

// ---- rendered pages ----

export function removeRendered(page: Page) {
  const at = renderedPages.indexOf(page)
  if (at >= 0) renderedPages.splice(at, 1)
}

function replacedPages() {
  return renderedPages.filter((page) => page.isClosed && page.phase !== 'leaving')
}

/** Shows the top page. If it is animated, it slides over the last one, or the last one slides away from it. */
function reveal(page: Page) {
  removeLogo()
  if (arrival === 'beneath') {
    const [last, ...others] = replacedPages().sort((a, b) => b.level - a.level)
    others.forEach(removeRendered)
    if (last?.style.animation === 'none') removeRendered(last)
    else if (last) last.phase = 'leaving'
    page.phase = 'open'
  } else if (page.phase === 'waiting') {
    page.phase = arrival === 'still' || page.style.animation === 'none' ? 'open' : 'entering'
  }
  if (page.phase === 'open') void finishOpening(page)
  show(page)
}

export function pageEntered(page: Page) {
  if (page.phase === 'entering') page.phase = 'open'
  if (page === topPage()) void finishOpening(page)
}

async function finishOpening(page: Page) {
  replacedPages().forEach(removeRendered)
  await nextTick()
  announcePage(page, () => page === topPage())
}

/**
 * Replaces the stack, and shows its top page. Closes pages that are no longer on it; with `keepTabs`, tab pages stay
 * open.
 */
function updateStack(next: readonly Page[], { keepTabs = true, animated = true } = {}) {
  const before = stack.value
  const oldTop = before.at(-1)
  const top = next.at(-1)!
  if (oldTop && oldTop !== top) {
    hide(oldTop)
    // The page that is left loses the focus, and usually gets it back when the user returns.
    const focused = document.activeElement as HTMLElement
    focused.blur()
    // A text field does not get it back, because that would open the phone's keyboard.
    oldTop.lastFocus = focused.matches('input, textarea') ? undefined : focused
  }
  stack.value = next
  for (const page of renderedPages.filter((one) => !one.isClosed && !next.includes(one))) {
    if (keepTabs && page.style.isTabBar) page.level = 0
    else close(page)
  }
  next.forEach((page, index) => (page.level = index + 1))
  updateHistory()
  if (oldTop === top) return
  if (!animated) arrival = 'still'
  else if (next.length > before.length) arrival = 'pushed'
  else if (next.length < before.length) arrival = 'beneath'
  else arrival = next.length > 1 ? 'instead' : 'still'
  if (!renderedPages.includes(top)) renderedPages.push(top)
  if (top.component) reveal(top)
  else void loadPageCode(top)
}

// ---- opening and closing ----

interface Target {
  route: string
  query: Query
  style: PageStyle
}

function findTarget(text: string): Target | undefined {
  const target = parseRoute(text, topPage()?.route)
  const style = settings.styleOf(target.route)
  return style && { ...target, style }
}

/** Opens a page on top. Returns false for an unknown route and for a tab page. */
export function push<Text extends string>(text: Address<Text>) {
  const target = findTarget(text)
  if (!target || target.style.isTabBar) return false
  updateStack([...stack.value, createPage(target)])
  return true
}

/** Opens a page in place of the top one, or of another one on the stack. For a tab page, see `switchTab`. */
export function replace<Text extends string>(text: Address<Text>, instead = topPage()) {
  const target = findTarget(text)
  if (!target || !instead || !stack.value.includes(instead)) return false
  if (target.style.isTabBar) return switchTab(text)
  const page = createPage(target)
  updateStack(stack.value.map((one) => (one === instead ? page : one)))
  return true
}

/** Shows a tab page and closes all pages except tab pages. Ignores the query of the address. */
export function switchTab<Text extends string>(text: Address<Text>) {
  const target = findTarget(text)
  if (!target?.style.isTabBar) return false
  const open = renderedPages.find((page) => page.route === target.route && !page.isClosed)
  updateStack([open ?? createPage({ ...target, query: {} })])
  return true
}

export function relaunch(text: string) {
  const target = findTarget(text)
  if (!target) return false
  updateStack([createPage(target)], { keepTabs: false })
  return true
}

/** Calls `pageBack`. Returns true if the page stays open. */
function callPageBack(page: Page) {
  return callHook(page, 'pageBack') === true
}

/** Closes the top page, unless it is the only one or its `pageBack` prevents that. Returns whether it was closed. */
export function goBack() {
  const top = topPage()
  return !!top && !callPageBack(top) && back()
}

/** Closes pages at the top without calling their `pageBack`. The bottom page always stays open. */
export function back(count = 1) {
  const depth = Math.min(count, stack.value.length - 1)
  if (depth < 1) return false
  updateStack(stack.value.slice(0, -depth))
  return true
}

/** Opens all pages of the stack again, without their data, and closes the hidden tab pages. */
export function reopenPages() {
  updateStack(stack.value.map(createPage), { keepTabs: false, animated: false })
}

export function scrollPageTo(top: number, animated = true, page = topPage()) {
  page?.scroller?.scrollTo({ top, behavior: animated ? 'smooth' : 'instant' })
}

// ---- layers over a page ----

/**
 * Lets the back button call `close` instead of closing the page, as for a sheet or a dialog. Returns a function to call
 * when the layer is gone. The back button calls `close` only while the page of the layer is on top. That is the current
 * page, unless `box` is the element of another one, or "app" for a layer over all pages.
 */
export function closeOnBack(close: () => void, box?: Element | 'app' | null) {
  const page = box && renderedPages.find(({ scroller }) => scroller?.parentElement === box)
  return addLayer({ page: box === 'app' ? undefined : (page ?? topPage()), close })
}

function topLayer() {
  return layers.value.findLast(({ page }) => !page || page === topPage())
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

/**
 * On the first page, the back button would leave the app. A layer over that page gets a history entry of its own, which
 * prevents that.
 */
function updateHistory() {
  const entries: HistoryPage[] = stack.value.map(({ route, query }) => ({ route, query }))
  if (entries.length === 1 && topLayer()) entries.push({ ...entries[0]!, isLayer: true })
  if (entries.length) syncHistory(entries)
}

function handleBack(count: number, isAlreadyAnimated = false) {
  const top = topPage()!
  if (closeLayer() || settings.observer?.isBackIgnored?.(top) || callPageBack(top)) return false
  updateStack(stack.value.slice(0, -count), { animated: !isAlreadyAnimated })
  return true
}

function handleForward(entries: readonly HistoryPage[]) {
  if (entries.some(({ route }) => settings.observer?.isForwardIgnored?.(route))) return
  updateStack([...stack.value, ...pagesOf(entries)])
}

function pagesOf(entries: readonly HistoryPage[]) {
  return entries.flatMap(({ route, query, isLayer }) => {
    const style = settings.styleOf(route)
    return style && !isLayer ? [createPage({ route, query, style })] : []
  })
}

/**
 * Opens the page that the address names, and after a reload also the pages below it. If it names none, opens the entry
 * page.
 */
export function startPages(given: StackSettings) {
  settings = given
  const opened = startHistory({
    handleBack,
    handleForward,
    open: (address) => push(address) || relaunch(address) || toast(UNKNOWN_PAGE),
  })
  window.addEventListener(
    'keydown',
    (event) => event.key === 'Escape' && !isForInputMethod(event) && closeLayer(),
  )
  watch(layers, updateHistory, { flush: 'sync' })
  // `importWithFiles` sends this event for every part of the app that could not be loaded.
  window.addEventListener('codeMissing', () => void reloadForRelease(isBusy))
  document.addEventListener('visibilitychange', () => {
    const top = topPage()
    if (!top) return
    if (document.hidden) hide(top)
    else show(top)
  })
  const first = findTarget(opened.address)
  if (!first && parseRoute(opened.address).route) toast(UNKNOWN_PAGE)
  const restoredPages = first && opened.pages ? pagesOf(opened.pages) : []
  const target = first ?? findTarget(`/${settings.entry}`)!
  updateStack(restoredPages.length ? restoredPages : [createPage(target)], { animated: false })
  for (const page of restoredPages) page.isRestored = true
}
