/** By this the push service knows the phone. */
export interface PushClient {
  clientid: string
  token: string
  appid: string
  appkey: string
}

export interface PushEvent {
  type: 'receive' | 'click'
  data?: { payload?: unknown; aps?: unknown }
}

export function clientInfo(): PushClient {
  return { clientid: '', token: '', appid: '', appkey: '' }
}

export function onPush(_listener: (event: PushEvent) => void): void {}

/** A tap on it comes back as a "click" with the same payload. */
export function localNotification(_text: string, _options: { title: string; payload: string }): void {}
