import { deviceValue } from './storage'

export interface SystemInfo {
  platform: 'ios' | 'android'
  osName: 'iOS' | 'Android'
  model: string
  deviceId: string
  /** All sizes are those of the phone's frame in px, which can be narrower than the window. */
  statusBarHeight: number
  windowHeight: number
  screenWidth: number
  screenHeight: number
  safeAreaInsets: { top: number; bottom: number }
}

let frame: HTMLElement | undefined

/** Called by the frame when it is rendered. */
export function setFrame(element: HTMLElement) {
  frame = element
}

export function frameElement() {
  return frame ?? document.body
}

/** On a wide window, the phone is only a column of it. */
const phoneWidth = () => frame?.clientWidth ?? Math.min(window.innerWidth, 480)

function insets() {
  const probe = document.createElement('i')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) 0 env(safe-area-inset-bottom)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return { top: parseFloat(paddingTop) || 0, bottom: parseFloat(paddingBottom) || 0 }
}

export function isIos() {
  return /iPhone|iPad|iPod/.test(navigator.userAgent)
}

/** 0 on other phones. */
export function iosVersion() {
  return isIos() ? Number(/ OS (\d+)_/.exec(navigator.userAgent)?.[1] ?? 0) : 0
}

export function deviceId() {
  return deviceValue('id', () => crypto.randomUUID?.() ?? `${Date.now()}-${Math.random()}`)
}

export function systemInfo(): SystemInfo {
  const ios = isIos()
  const safeAreaInsets = insets()
  const height = frame?.clientHeight ?? window.innerHeight
  return {
    platform: ios ? 'ios' : 'android',
    osName: ios ? 'iOS' : 'Android',
    model: /\(([^;)]+)/.exec(navigator.userAgent)?.[1] ?? '',
    deviceId: deviceId(),
    statusBarHeight: safeAreaInsets.top,
    windowHeight: height,
    screenWidth: phoneWidth(),
    screenHeight: height,
    safeAreaInsets,
  }
}

/** Converts rpx (750 are the phone's width) to px, for sizes that a script measures or draws. */
export function rpxToPx(rpx: number) {
  return (rpx / 750) * phoneWidth()
}

export type NetworkType = 'none' | 'wifi' | 'cellular' | 'unknown'

export function networkType(): NetworkType {
  if (!navigator.onLine) return 'none'
  const type = (navigator as { connection?: { type?: string } }).connection?.type
  return type === 'wifi' || type === 'cellular' ? type : 'unknown'
}

/** Returns a function that removes the listener. */
export function onNetworkBack(listener: () => void) {
  window.addEventListener('online', listener)
  return () => window.removeEventListener('online', listener)
}

/** Calls `listener` when the app is visible again, as after the phone has slept. Returns a function that removes it. */
export function onWake(listener: () => void) {
  const look = () => void (document.hidden || listener())
  document.addEventListener('visibilitychange', look)
  return () => document.removeEventListener('visibilitychange', look)
}

/**
 * Calls `act` after `delay` ms. If the app is already hidden, the time begins when the user returns: what appeared
 * meanwhile has been seen by nobody. Returns a function that cancels the call.
 */
export function runWhenSeen(act: () => void, delay: number) {
  let timer: ReturnType<typeof setTimeout>
  const start = () => {
    stopListening()
    timer = setTimeout(act, delay)
  }
  const stopListening = onWake(start)
  if (!document.hidden) start()
  return () => {
    stopListening()
    clearTimeout(timer)
  }
}

/** Asks the browser to keep the screen on. Returns a function that ends this. */
export function keepAwake() {
  const controller = new AbortController()
  // Browsers end this whenever the page is hidden.
  async function requestLock() {
    const lock = document.hidden ? null : await navigator.wakeLock?.request('screen').catch(() => null)
    if (controller.signal.aborted) void lock?.release()
    else controller.signal.addEventListener('abort', () => void lock?.release())
  }
  void requestLock()
  document.addEventListener('visibilitychange', requestLock, { signal: controller.signal })
  return () => controller.abort()
}

/** Time in ms for measuring delays: the phone's clock can be set back. */
export function uptime() {
  return performance.now()
}
