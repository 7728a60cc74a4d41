import { openUrl } from '@/kit/phone'
import type { PushClient } from '@/kit/push'

export interface ClientInfo extends PushClient {
  client_token: string
}

/** Calls back as soon as the push service knows this phone. */
export function getClientInfo(_callback: (client: ClientInfo) => void) {}

export function set_app_version() {}

/** Opens an address in the system's browser. */
export function openBrowser(url: string) {
  void openUrl(url)
}
