import { parseRecord } from './json'

interface PushPayload {
  title?: string
  content?: string
  /** The page to open, with its query. */
  jump?: string
  task_id?: number | string
}

export interface PushEvent {
  /** `receive`: a message has arrived while the app runs. `click`: the user has tapped one. */
  type: string
  data?: { payload?: unknown; aps?: unknown }
}

/**
 * Decides what to do with a push message. iOS itself shows those with "aps"; the app shows others that have a title and
 * a text. A tap on a message opens its page. On Android the page also opens if the message arrives while the app is
 * running.
 */
export function decidePush({ type, data }: PushEvent, isAndroid: boolean) {
  const payload = parseRecord<PushPayload>(data?.payload)
  const isNew = type === 'receive'
  return {
    payload,
    isShown: Boolean(isNew && data && !data.aps && payload.title && payload.content),
    opensPage: Boolean(payload.jump && (type === 'click' || (isNew && isAndroid))),
  }
}
