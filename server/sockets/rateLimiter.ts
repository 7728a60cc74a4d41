const MINUTE = 60_000

/** Tells of each user whether he has written more than so many lines within a minute. */
export function createRateLimiter(most: number) {
  const written = new Map<number, number[]>()
  return (userId: number) => {
    const now = Date.now()
    const recent = (written.get(userId) ?? []).filter((at) => at > now - MINUTE)
    const isTooMuch = recent.length >= most
    written.set(userId, isTooMuch ? recent : [...recent, now])
    return isTooMuch
  }
}
