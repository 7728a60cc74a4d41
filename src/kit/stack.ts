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

/** How a page's window behaves, beyond what its own styles say. */
export interface PageStyle {
  isTabBar?: true
  isNative?: true
  /** A layer over the page that opened it, which stays visible. */
  transparent?: true
  /** "none": the page opens at once. */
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
  /** Set once the page's code has arrived. */
  component: Component | null
  /** Its code could not be fetched. */
  isBroken: boolean
  vm: ComponentPublicInstance | null
  scroller: HTMLElement | null
  /** What had the keyboard when another page came. */
  held?: HTMLElement
  phase: 'waiting' | 'entering' | 'open' | 'leaving'
  /** Its place in the pile of drawn pages. 0: a tab page that waits for its turn. */
  level: number
  isShown: boolean
  /** It was on the screen before. */
  wasShown: boolean
  /** No longer on the stack. It may still be drawn, until what comes instead can be seen. */
  isClosed: boolean
  /** It was open before a reload: the same visit goes on. */
  isRestored?: true
}

interface PageHooks {
  pageLoad?(query: Query): void
  pageReady?(): void
  pageShow?(): void
  /**
   * The page is seen again: another page lay over it, or the phone showed another app. Follows `pageShow`. Also called when
   * something that was done on the page was refused: here it asks anew for what others may have changed.
   */
  pageReturn?(): void
  pageHide?(): void
  pageUnload?(): void
  /** Asked on every way back but `back()`. True keeps the page: the press is dealt with. */
  pageBack?(): boolean | void
  pageReachBottom?(): void
  pageScroll?(event: { scrollTop: number }): void
}

type Hook = keyof PageHooks

declare module 'vue' {
  interface ComponentCustomOptions extends PageHooks {}
}

/** What is told of every page, whatever the page itself does with it. */
export interface PageObserver {
  load?(page: Page): void
  show?(page: Page): void
  hide?(page: Page): void
  /** True swallows the back press. */
  back?(page: Page): boolean
  /** True swallows the forward press that would open this page again. */
  forward?(route: string): boolean
}

export interface StackSettings {
  entry: string
  styleOf(route: string): PageStyle | undefined
  load(route: string): Promise<Component>
  observer?: PageObserver
}

/** So long a tap may go unanswered while the page's code is fetched; then the page opens without its content. */
const PATIENCE = 300

/** What the app is called in the title of its window. */
const NAME = '澜禾汇'
/** The pauses in ms after which a page is asked for its heading again, which grow: its content may be slow to come. */
const FIRST_PAUSE = 300
const LAST_PAUSE = 10_000

/** An address that somebody has typed or kept from another version of the app. */
export const UNKNOWN = '暂时打不开这个页面'

let settings: StackSettings
let nextId = 1
const stack = shallowRef<readonly Page[]>([])
const loaded = new Map<string, Component>()

/** How the page on top comes into sight. */
let arrival: 'pushed' | 'instead' | 'beneath' | 'still' = 'still'

/** Every page that is drawn: hidden tab pages and pages on their way out are among them. */
export const drawnPages = shallowReactive<Page[]>([])

/** The page stack, bottom to top. */
export function pages(): readonly Page[] {
  return stack.value
}

export function topPage(): Page | undefined {
  return stack.value.at(-1)
}

/** Another page lies over this element or is about to: what is drawn here now only holds up that one. */
export function isCoveredByPage(element: Element) {
  const top = topPage()
  return Boolean(top) && element.isConnected && !top!.scroller?.contains(element)
}

// ---- life of one page ----

export function callHook<H extends Hook>(
  page: Page,
  hook: H,
  ...args: Parameters<NonNullable<PageHooks[H]>>
) {
  const handler = page.vm?.$options[hook] as ((...args: unknown[]) => unknown) | undefined
  // One page's fault must not keep the others from opening and closing.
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

/** Fetches the page's code, at its opening and once more when that failed. */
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
    // A live beneath may go on for hours: whoever films it gets back there.
    if (!isReloadBlocked() && (await renewal)) return
    console.error(error)
    if (page.isClosed) return
    // A tab page has no way back of its own: the one that was left for it waits.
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

/** Fetches the code of pages ahead of their opening, one after the other. A failure is told when the page opens. */
export async function prepare(...routes: string[]) {
  for (const route of routes) if (!loaded.has(route)) await fetchCode(route).catch(() => {})
}

/** Called by the frame when the page's component exists but is not drawn yet, so that loading can fill its data. */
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

// ---- what is drawn ----

function erase(page: Page) {
  const at = drawnPages.indexOf(page)
  if (at >= 0) drawnPages.splice(at, 1)
}

function replaced() {
  return drawnPages.filter((page) => page.isClosed && page.phase !== 'leaving')
}

/** Lets the page on top be seen: it slides over what is there, or what lay over it slides away. */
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

/** The page stands: whoever left it finds the keyboard where it was. */
async function arrive(page: Page) {
  replaced().forEach(erase)
  await nextTick()
  offer(page.held)
  // Tab pages are the app itself.
  tell(page, page.style.isTabBar ? 0 : FIRST_PAUSE)
}

/** A page that has put the keyboard elsewhere keeps it there. */
function offer(place?: HTMLElement) {
  if (document.activeElement === document.body) place?.focus({ preventScroll: true })
}

/** Whoever can't see which page has come hears its heading, which may come, or change, with what the page shows. */
function tell(page: Page, pause: number, told?: string) {
  if (page !== topPage()) return
  const headings = pause ? [...(page.scroller?.querySelectorAll('h1') ?? [])] : []
  const heading = headings.find((one) => one.innerText)
  // A bar that only comes with scrolling names its page all the same.
  const title = heading?.innerText || headings[0]?.textContent || NAME
  if (title !== told) {
    // The number of messages may stand before it.
    document.title = document.title.replace(/^(\(\d+\) )?.*/, (_, count = '') => count + title)
    if (heading) heading.tabIndex = -1
    offer(heading)
  }
  if (pause && pause < LAST_PAUSE) setTimeout(tell, pause, page, pause * 1.5, title)
}

export const pageLeft = erase

/** Puts a new stack in place of the old one: closes what is gone, hides what is covered, shows what is on top. */
function settle(next: readonly Page[], { keepTabs = true, animated = true } = {}) {
  const before = stack.value
  const oldTop = before.at(-1)
  const top = next.at(-1)!
  if (oldTop && oldTop !== top) {
    hide(oldTop)
    // The keyboard goes with the page that had it.
    const held = document.activeElement as HTMLElement
    held.blur()
    // Back in a field, it would bring up that of the phone.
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

/** Opens a page on top. A route that is not in the table opens nothing; tab pages are reached by switchTab only. */
export function push<Text extends string>(text: Address<Text>) {
  const target = find(text)
  if (!target || target.style.isTabBar) return false
  settle([...stack.value, make(target)])
  return true
}

/** Opens a page in place of the one on top, or of the given one if it is still open. */
export function replace<Text extends string>(text: Address<Text>, instead = topPage()) {
  const target = find(text)
  if (!target || !instead || !stack.value.includes(instead)) return false
  if (target.style.isTabBar) return switchTab(text)
  const page = make(target)
  settle(stack.value.map((one) => (one === instead ? page : one)))
  return true
}

/** Shows a tab page and closes every page that is none. A query on the way there is dropped. */
export function switchTab<Text extends string>(text: Address<Text>) {
  const target = find(text)
  if (!target?.style.isTabBar) return false
  const open = drawnPages.find((page) => page.route === target.route && !page.isClosed)
  settle([open ?? make({ ...target, query: {} })])
  return true
}

/** Closes every page and opens one. */
export function relaunch(text: string) {
  const target = find(text)
  if (!target) return false
  settle([make(target)], { keepTabs: false })
  return true
}

/** What the page itself says to a way back. True keeps it. */
function keepsItself(page: Page) {
  return callHook(page, 'pageBack') === true
}

/** The way back that a page offers: the page on top may keep itself. False when nothing was closed. */
export function goBack() {
  const top = topPage()
  return !!top && !keepsItself(top) && back()
}

/**
 * Closes the pages on top, one unless told otherwise, without asking them: for what has been decided. The bottom page
 * always stays.
 */
export function back(count = 1) {
  const depth = Math.min(count, stack.value.length - 1)
  if (depth < 1) return false
  settle(stack.value.slice(0, -depth))
  return true
}

/** Opens every page anew that is open now, and forgets the tab pages that wait for their turn. */
export function renewPages() {
  settle(stack.value.map(make), { keepTabs: false, animated: false })
}

export function scrollPageTo(top: number, animated = true, page = topPage()) {
  page?.scroller?.scrollTo({ top, behavior: animated ? 'smooth' : 'instant' })
}

// ---- what lies over a page ----

interface Layer {
  page: Page | undefined
  close(): void
}

const layers: Layer[] = []

/**
 * Lets the back press close a sheet or a dialog before it closes the page. Call what it gives once that is gone. What may
 * open while its page is covered names the box of that page: it waits there, and leaves the page on top its back press.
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
 * Whoever pays, chooses in a sheet or is asked something comes to its end before the app may load itself anew, and so does
 * a tap that leads on once the shop has answered. Who sees an empty page waits for nothing but what is filmed or sent
 * beneath it.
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

// ---- what the browser's buttons and address ask for ----

/** Beneath the first page the browser would leave the app: what lies over it gets an entry of its own. */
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

/** Opens the page that the address names, with the pages that lay beneath it before a reload, or the entry page. */
export function startPages(given: StackSettings) {
  settings = given
  const opened = startHistory({
    back: pressBack,
    forward: pressForward,
    open: (address) => push(address) || relaunch(address) || toast(UNKNOWN),
  })
  window.addEventListener('keydown', (event) => event.key === 'Escape' && closeLayer())
  // Told by the build's loader of every part of the app that did not come.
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
