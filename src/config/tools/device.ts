import { openUrl } from '@/kit/phone'
import type { PushClient } from '@/kit/push'
import { db } from '../db'
import { appVersion } from '../settings'

export interface ClientInfo extends Omit<PushClient, 'token'> {
  client_token: string
}

const CHECK_INTERVAL = 1000

let client: Promise<ClientInfo> | undefined

/** Some push services need a while to register a phone. */
async function waitForClient(): Promise<ClientInfo> {
  for (;;) {
    await new Promise((done) => setTimeout(done, CHECK_INTERVAL))
    try {
      const { clientInfo } = await import('@/kit/push')
      // The login token would be sent under the same name.
      const { token: client_token, ...info } = clientInfo()
      if (info.clientid && info.clientid !== 'null') return { ...info, client_token }
    } catch {
      // The phone may be offline. Tries again after the next delay.
    }
  }
}

/** Calls back when the phone's id for push messages is known. */
export function getClientInfo(callback: (client: ClientInfo) => void) {
  client ??= waitForClient()
  void client.then(callback)
}

/** Saves the app version, which is sent with requests and reports. */
export function set_app_version() {
  db.set('$app_version', appVersion)
}

export function openBrowser(url: string) {
  void openUrl(url)
}
