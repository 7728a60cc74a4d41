import type { Query } from './route'

/** What the app was opened with, and its times in the foreground. */
export interface LaunchOptions {
  query: Query
  /** Where the app was opened from. */
  scene?: number
}

let launchLink = ''

/** The link or query with which something outside opened the app; empty once it has been dealt with. */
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

/** Starts the application. A browser's address carries the launch text as "?launch=…", beside the launch query. */
export function launchApp(application: Application) {
  const url = new URL(location.href)
  const { launch = '', ...query } = Object.fromEntries(url.searchParams)
  launchLink = launch
  // A reload must not open the link once more.
  url.searchParams.delete('launch')
  if (launch) history.replaceState(history.state, '', url)
  application.launch({ query, scene: Number(query.scene) || undefined })
  application.show()
  document.addEventListener('visibilitychange', () =>
    document.hidden ? application.hide() : application.show(),
  )
}

/** What the server says about the app's page in its "Server-Timing" header: the only one that a page can read. */
export function announced(name: string) {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return page?.serverTiming?.find((entry) => entry.name === name)?.description
}

/** There is something to see: the shop's mark has stood in for it. */
export function removeMark() {
  document.getElementById('mark')?.remove()
}

/** Shows a picture at the top of the phone, and a card below it, while that still waits for the app. */
export function showAhead(picture: HTMLImageElement) {
  removeMark()
  document.querySelector('#phone:empty')?.append(picture, document.createElement('i'))
}

/** Shows a square picture at the top of the phone until its page can be seen. */
export function showInsteadOfMark(picture: HTMLImageElement) {
  document.getElementById('mark')?.replaceChildren(picture)
}

/** Has the browser fetch a script or a style sheet for which the app will ask. */
export function fetchAhead(href: string) {
  const link = document.createElement('link')
  const kind = href.endsWith('.css') ? { rel: 'preload', as: 'style' } : { rel: 'modulepreload' }
  document.head.append(Object.assign(link, kind, { href, crossOrigin: '', fetchPriority: 'low' }))
}
