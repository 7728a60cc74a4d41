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

/** Shows a picture at the top of the phone while that still waits for the app. */
export function showAhead(address: string) {
  const picture = new Image()
  picture.alt = ''
  picture.src = address
  document.querySelector('#phone:empty')?.append(picture)
}
