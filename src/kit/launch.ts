import type { Query } from './route'

export interface LaunchOptions {
  query: Query
  /** Number for the way in which the app was opened; 1011 is a scanned code. */
  scene?: number
}

let launchLink = ''

/** The link or query with which the app was opened from outside; empty once the app has been hidden. */
export function launchText() {
  return launchLink
}

export function clearLaunchText() {
  launchLink = ''
}

export interface Application {
  launch(options: LaunchOptions): void
  show(): void
  hide(): void
}

/** Starts the app. In a browser, the launch text is in the address as "?launch=…", next to the launch query. */
export function launchApp(application: Application) {
  const url = new URL(location.href)
  const { launch = '', ...query } = Object.fromEntries(url.searchParams)
  launchLink = launch
  // A reload must not open the link again.
  url.searchParams.delete('launch')
  if (launch) history.replaceState(history.state, '', url)
  application.launch({ query, scene: Number(query.scene) || undefined })
  if (!document.hidden) application.show()
  document.addEventListener('visibilitychange', () =>
    document.hidden ? application.hide() : application.show(),
  )
}

/** Adds a value to the launch query in the address, where it survives a reload. */
export function addToLaunchQuery(name: string, value: string) {
  const url = new URL(location.href)
  url.searchParams.set(name, value)
  history.replaceState(history.state, '', url)
}

/** A value from the `Server-Timing` header that the server sends with the app's page. */
export function serverTiming(name: string) {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return page?.serverTiming?.find((entry) => entry.name === name)?.description
}

export function removeLogo() {
  document.getElementById('mark')?.remove()
}

/** Shows a picture at the top of the phone, and an empty card below it, while the app is loading. */
export function showFirstPicture(picture: HTMLImageElement) {
  removeLogo()
  document.querySelector('#phone:empty')?.append(picture, document.createElement('i'))
}

/** Shows a picture in place of the logo until the page is visible. */
export function replaceLogo(picture: HTMLImageElement) {
  document.getElementById('mark')?.replaceChildren(picture)
}

export function preloadFile(href: string) {
  const link = document.createElement('link')
  const kind = href.endsWith('.css') ? { rel: 'preload', as: 'style' } : { rel: 'preload', as: 'fetch' }
  document.head.append(Object.assign(link, kind, { href, crossOrigin: '', fetchPriority: 'low' }))
}
