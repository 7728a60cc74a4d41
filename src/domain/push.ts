interface PushPayload {
  title?: string
  content?: string
  /** The page to open, with its query. */
  jump?: string
  task_id?: number | string
}

interface PushEvent {
  type: string
  data?: { payload?: unknown; aps?: unknown }
}

function payloadOf(value: unknown): PushPayload {
  try {
    const payload: unknown = typeof value === 'string' ? JSON.parse(value) : value
    return typeof payload === 'object' && payload ? payload : {}
  } catch {
    return {}
  }
}

/**
 * Decides what to do with a push message. iOS itself shows those with "aps"; the app shows others that have a title and
 * a text. A tap on a message opens its page. On Android the page also opens if the message arrives while the app is
 * running.
 */
export function decidePush({ type, data }: PushEvent, isAndroid: boolean) {
  const payload = payloadOf(data?.payload)
  const isNew = type === 'receive'
  return {
    payload,
    isShown: Boolean(isNew && data && !data.aps && payload.title && payload.content),
    opensPage: Boolean(payload.jump && (type === 'click' || (isNew && isAndroid))),
  }
}
