import type { PushEvent } from '@/domain/push'
import { parseJson } from './http'
import { openReconnectingSocket } from './reconnectingSocket'
import { runWhenSeen, systemInfo } from './system'
import { notice } from './ui'

/** Identifies the phone at the push service. */
export interface PushClient {
  clientid: string
  token: string
  appid: string
  appkey: string
}

const NOTICE_DURATION = 6000

let notifyListener: (event: PushEvent) => void = () => {}

export function clientInfo(): PushClient {
  const id = systemInfo().deviceId
  return { clientid: id, token: id, appid: 'browser', appkey: 'browser' }
}

export function onPush(listener: (event: PushEvent) => void) {
  notifyListener = listener
}

/** Receives messages from `address` until the app is closed. */
export function subscribe(address: string) {
  openReconnectingSocket(`${address}?clientid=${clientInfo().clientid}`, {
    message(text) {
      const event = parseJson(text) as PushEvent | null | undefined
      if (event?.type) notifyListener(event)
    },
  })
}

function canNotify() {
  return 'Notification' in window && Notification.permission === 'granted'
}

/**
 * Shows a message in the app and, if the app is hidden and both user and phone allow it, as a notification of the
 * system. A tap on either causes a "click" event with the same payload.
 */
export function localNotification(text: string, { title, payload }: { title: string; payload: string }) {
  const hide = notice({ title, text, tap })
  runWhenSeen(hide, NOTICE_DURATION)

  function tap() {
    hide()
    notifyListener({ type: 'click', data: { payload } })
    // Users who read messages may want them outside the app, too. Some browsers allow this request only after a tap.
    if ('Notification' in window && Notification.permission === 'default')
      void Notification.requestPermission()
  }

  if (!document.hidden || !canNotify()) return
  try {
    const shown = new Notification(title, { body: text })
    shown.onclick = () => {
      window.focus()
      shown.close()
      tap()
    }
  } catch {
    // Some phones allow this only in a service worker. The user sees the notice on returning to the app.
  }
}
