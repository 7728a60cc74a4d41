/** What the server puts into a push message. */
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
 * What becomes of a push message. iOS shows its own messages ("aps") itself; the app shows the others. A tapped
 * message opens its page. On Android so does one that arrives while the app runs.
 */
export function judgePush({ type, data }: PushEvent, isAndroid: boolean) {
  const payload = payloadOf(data?.payload)
  const isNew = type === 'receive'
  return {
    payload,
    isShown: Boolean(isNew && data && !data.aps && payload.title && payload.content),
    isFollowed: Boolean(payload.jump && (type === 'click' || (isNew && isAndroid))),
  }
}
