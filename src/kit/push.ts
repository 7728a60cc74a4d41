import { parseJson } from './http'
import { openReconnectingSocket } from './reconnectingSocket'
import { systemInfo } from './system'
import { notice } from './ui'

/** By this the push service knows the phone. */
export interface PushClient {
  clientid: string
  token: string
  appid: string
  appkey: string
}

export interface PushEvent {
  /** A message has arrived while the app runs, or the user has tapped one. */
  type: 'receive' | 'click'
  data?: { payload?: unknown; aps?: unknown }
}

const SHOWN_FOR = 6000

let tell: (event: PushEvent) => void = () => {}

export function clientInfo(): PushClient {
  const id = systemInfo().deviceId
  return { clientid: id, token: id, appid: 'browser', appkey: 'browser' }
}

export function onPush(listener: (event: PushEvent) => void) {
  tell = listener
}

/** Receives messages from `address` for the whole run. */
export function subscribe(address: string) {
  openReconnectingSocket(`${address}?clientid=${clientInfo().clientid}`, {
    message(text) {
      const event = parseJson(text) as PushEvent | null | undefined
      if (event?.type) tell(event)
    },
  })
}

function mayNotify() {
  return 'Notification' in window && Notification.permission === 'granted'
}

/** A tap on it comes back as a "click" with the same payload. While the app is out of sight the system shows it. */
export function localNotification(text: string, { title, payload }: { title: string; payload: string }) {
  const hide = notice({ title, text, tap })
  setTimeout(hide, SHOWN_FOR)

  function tap() {
    hide()
    tell({ type: 'click', data: { payload } })
    // Whoever reads messages may want them outside the app too. A browser hears the question only after a tap.
    if ('Notification' in window && Notification.permission === 'default')
      void Notification.requestPermission()
  }

  if (!document.hidden || !mayNotify()) return
  try {
    const shown = new Notification(title, { body: text })
    shown.onclick = () => {
      window.focus()
      shown.close()
      tap()
    }
  } catch {
    // Phones leave this to a service worker; the notice is there when the user comes back.
  }
}
