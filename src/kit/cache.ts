/** Estimates the size of the cache in bytes, from the files that were loaded: browsers do not tell it. */
export function cacheSize() {
  const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
  return files.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0)
}

/** Lets the server clear the browser's cache, which a page cannot do itself. */
export async function clearCache() {
  performance.clearResourceTimings()
  await fetch('/cache', { method: 'DELETE' }).catch(() => {})
}
