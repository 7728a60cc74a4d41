import { openUrl } from '@/kit/phone'
import type { PushClient } from '@/kit/push'
import { db } from '../db'
import { appVersion } from '../settings'

export interface ClientInfo extends Omit<PushClient, 'token'> {
  client_token: string
}

const LOOK_EVERY = 1000

let client: Promise<ClientInfo> | undefined

/** The push service may take a while until it knows a phone. */
async function waitForClient(): Promise<ClientInfo> {
  for (;;) {
    await new Promise((done) => setTimeout(done, LOOK_EVERY))
    try {
      const { clientInfo } = await import('@/kit/push')
      // The login is a token as well, and both would travel under that name.
      const { token: client_token, ...info } = clientInfo()
      if (info.clientid && info.clientid !== 'null') return { ...info, client_token }
    } catch {
      // No network yet: the next look will tell.
    }
  }
}

/** Calls back as soon as the push service knows this phone. */
export function getClientInfo(callback: (client: ClientInfo) => void) {
  client ??= waitForClient()
  void client.then(callback)
}

/** Requests and reports tell the server which version speaks. */
export function set_app_version() {
  db.set('$app_version', appVersion)
}

/** Opens an address in the system's browser. */
export function openBrowser(url: string) {
  void openUrl(url)
}
