/**
 * Returns a function to call at the start of each request. Its result tells, after an `await`, whether that request is
 * still the latest one: the replies to earlier ones are outdated.
 */
export function latestOnly() {
  let latest = 0
  return () => {
    const request = ++latest
    return () => request === latest
  }
}
