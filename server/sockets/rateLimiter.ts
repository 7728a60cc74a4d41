const MINUTE = 60_000

/**
 * Returns a function to call for each message of a user. It returns true if the user has sent too many in the last
 * minute; such a message is not counted.
 */
export function createRateLimiter(maxPerMinute: number) {
  const sentAt = new Map<number, number[]>()
  return (userId: number) => {
    const now = Date.now()
    const recent = (sentAt.get(userId) ?? []).filter((at) => at > now - MINUTE)
    const isTooMuch = recent.length >= maxPerMinute
    sentAt.set(userId, isTooMuch ? recent : [...recent, now])
    return isTooMuch
  }
}
