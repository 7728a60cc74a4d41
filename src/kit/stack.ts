import { markRaw, shallowReactive, shallowRef, type Component, type ComponentPublicInstance } from 'vue'
import { parseRoute, route as buildRoute, type Query } from './route'
import { toast } from './ui'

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
  vm: ComponentPublicInstance | null
  scroller: HTMLElement | null
  phase: 'waiting' | 'entering' | 'open' | 'leaving'
  isShown: boolean
}

interface PageHooks {
  pageLoad?(query: Query): void
  pageReady?(): void
  pageShow?(): void
  pageHide?(): void
  pageUnload?(): void
  /** True keeps the page: the back press is dealt with. */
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
  unload?(page: Page): void
  /** True swallows the back press. */
  back?(page: Page): boolean
}

export interface StackSettings {
  entry: string
  styleOf(route: string): PageStyle | undefined
  load(route: string): Promise<Component>
  observer?: PageObserver
}

const BACK_LIMIT = 500

let settings: StackSettings
let nextId = 1
const stack = shallowRef<readonly Page[]>([])
const loaded = new Map<string, Component>()

/** Every page that is drawn, the bottom one first: hidden tab pages and pages on their way out are among them. */
export const drawnPages = shallowReactive<Page[]>([])

/** The page stack, bottom to top. */
export function pages(): readonly Page[] {
  return stack.value
}

export function topPage(): Page | undefined {
  return stack.value.at(-1)
}

// ---- life of one page ----

export function callHook<H extends Hook>(
  page: Page,
  hook: H,
  ...args: Parameters<NonNullable<PageHooks[H]>>
) {
  const handler = page.vm?.$options[hook] as ((...args: unknown[]) => unknown) | undefined
  return handler?.apply(page.vm, args)
}

function make(route: string, query: Query, style: PageStyle, id = nextId++): Page {
  nextId = Math.max(nextId, id + 1)
  const page: Page = shallowReactive({
    id,
    route,
    query,
    style,
    component: loaded.get(route) ?? null,
    vm: null,
    scroller: null,
    phase: 'waiting',
    isShown: false,
  })
  return page
}

/** The first page of a stack simply stands there; the others slide over what is beneath them. */
function opening() {
  return stack.value.length > 1 ? 'entering' : 'open'
}

async function bringCode(page: Page) {
  if (page.component) return
  try {
    const component = markRaw(await settings.load(page.route))
    loaded.set(page.route, component)
    if (page.phase === 'leaving') return
    page.component = component
    page.phase = opening()
  } catch (error) {
    console.error(error)
    if (!stack.value.includes(page)) return
    toast('网络错误,请重试')
    if (stack.value.length > 1) back()
  }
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

export function pageEntered(page: Page) {
  if (page.phase === 'entering') page.phase = 'open'
}

export function pageLeft(page: Page) {
  const at = drawnPages.indexOf(page)
  if (page.phase === 'leaving' && at >= 0) drawnPages.splice(at, 1)
}

function show(page: Page) {
  if (page.isShown || !page.vm) return
  page.isShown = true
  settings.observer?.show?.(page)
  callHook(page, 'pageShow')
}

function hide(page: Page) {
  if (!page.isShown) return
  page.isShown = false
  settings.observer?.hide?.(page)
  callHook(page, 'pageHide')
}

function close(page: Page, animated: boolean) {
  hide(page)
  callHook(page, 'pageUnload')
  settings.observer?.unload?.(page)
  const seen = page.phase === 'open' || page.phase === 'entering'
  page.phase = 'leaving'
  if (!animated || !seen || page.style.animation === 'none') pageLeft(page)
}

/** Puts a new stack in place of the old one: closes what is gone, hides what is covered, shows what is on top. */
function settle(next: readonly Page[], { keepTabs = true, animated = true } = {}) {
  const before = stack.value
  const top = next.at(-1)!
  const gone = drawnPages.filter(
    (page) => page.phase !== 'leaving' && !next.includes(page) && !(keepTabs && page.style.isTabBar),
  )
  const oldTop = before.at(-1)
  if (oldTop && oldTop !== top) hide(oldTop)
  stack.value = next
  for (const page of gone) close(page, animated && page === oldTop)
  if (!drawnPages.includes(top)) drawnPages.push(top)
  if (!top.component) void bringCode(top)
  else if (top.vm) show(top)
  else top.phase = opening()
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
export function push(text: string) {
  const target = find(text)
  if (!target || target.style.isTabBar) return false
  settle([...stack.value, make(target.route, target.query, target.style)])
  mirror('push')
  return true
}

/** Opens a page in place of the one on top, or of the given one if it is still open. */
export function replace(text: string, instead = topPage()) {
  const target = find(text)
  if (!target || !instead || !stack.value.includes(instead)) return false
  if (target.style.isTabBar) return switchTab(text)
  const page = make(target.route, target.query, target.style)
  settle(stack.value.map((one) => (one === instead ? page : one)))
  mirror('replace')
  return true
}

/** Shows a tab page and closes every page that is none. A query on the way there is dropped. */
export function switchTab(text: string) {
  const target = find(text)
  if (!target?.style.isTabBar) return false
  const depth = stack.value.length - 1
  const open = drawnPages.find((page) => page.route === target.route && page.phase !== 'leaving')
  settle([open ?? make(target.route, {}, target.style)])
  mirror('back', depth)
  return true
}

/** Closes every page and opens one. */
export function relaunch(text: string) {
  const target = find(text)
  if (!target) return false
  const depth = stack.value.length - 1
  settle([make(target.route, target.query, target.style)], { keepTabs: false })
  mirror('back', depth)
  return true
}

export function back(count = 1) {
  const depth = Math.min(count, stack.value.length - 1)
  if (depth < 1) return false
  settle(stack.value.slice(0, -depth))
  mirror('back', depth)
  return true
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

/** Lets the back press close a sheet or a dialog before it closes the page. Call what it gives once that is gone. */
export function closeOnBack(close: () => void) {
  const layer = { page: topPage(), close }
  layers.push(layer)
  return () => {
    const at = layers.indexOf(layer)
    if (at >= 0) layers.splice(at, 1)
  }
}

function closeLayer() {
  const layer = layers.findLast(({ page }) => page === topPage())
  layer?.close()
  return Boolean(layer)
}

// ---- the browser's history, which follows the stack ----

interface Entry {
  id: number
  route: string
  query: Query
}

/** Moves of the history that the stack itself asked for, oldest first: their popstate is not the user's. */
let settled: Promise<void> = Promise.resolve()
let awaited: (() => void) | null = null

function entries(): Entry[] {
  return stack.value.map(({ id, route, query }) => ({ id, route, query }))
}

function address(entry: Entry) {
  return `#${buildRoute(`/${entry.route}`, entry.query)}`
}

function mirror(move: 'push' | 'replace' | 'back', depth = 0) {
  const state = entries()
  const url = address(state.at(-1)!)
  settled = settled.then(async () => {
    if (move === 'back' && depth > 0) {
      await new Promise<void>((done) => {
        awaited = done
        history.go(-depth)
        setTimeout(done, BACK_LIMIT)
      })
      awaited = null
    }
    if (move === 'push') history.pushState(state, '', url)
    else history.replaceState(state, '', url)
  })
}

function userMoved(state: unknown) {
  if (awaited) return awaited()
  const top = topPage()
  const target = Array.isArray(state) ? (state as Entry[]) : null
  if (!target) return openTyped()
  const isBack = target.length < stack.value.length
  const isKept = () => closeLayer() || settings.observer?.back?.(top!) || callHook(top!, 'pageBack') === true
  if (isBack && top && isKept()) {
    history.go(stack.value.length - target.length)
    awaited = () => (awaited = null)
    return
  }
  settle(restore(target))
}

/** An address typed into the browser opens on top, as a link would. */
function openTyped() {
  const target = find(location.hash.slice(1))
  if (!target) return mirror('replace')
  const page = make(target.route, target.query, target.style)
  settle(target.style.isTabBar ? [page] : [...stack.value, page], { keepTabs: !target.style.isTabBar })
  mirror('replace')
}

function restore(target: Entry[]) {
  const known = [...stack.value, ...drawnPages.filter((page) => page.phase !== 'leaving')]
  const next = target.flatMap((entry) => {
    const style = settings.styleOf(entry.route)
    if (!style) return []
    const same = known.find((page) =>
      style.isTabBar ? page.route === entry.route : page.id === entry.id && page.route === entry.route,
    )
    return [same ?? make(entry.route, entry.query, style, entry.id)]
  })
  return next.length ? next : stack.value
}

/** Opens the page that the address names, with the pages that lay beneath it before a reload, or the entry page. */
export function startPages(given: StackSettings) {
  settings = given
  window.addEventListener('popstate', (event) => userMoved(event.state))
  window.addEventListener('keydown', (event) => event.key === 'Escape' && closeLayer())
  document.addEventListener('visibilitychange', () => {
    const top = topPage()
    if (!top) return
    if (document.hidden) hide(top)
    else show(top)
  })
  const target = find(location.hash.slice(1))
  const remembered = target && Array.isArray(history.state) ? restore(history.state as Entry[]) : []
  const first = target ?? find(`/${settings.entry}`)!
  const next = remembered.length ? remembered : [make(first.route, first.query, first.style)]
  settle(next, { animated: false })
  mirror('replace')
}
