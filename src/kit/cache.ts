/**
 * Size of the files that the app has used since its start, in bytes. Browsers do not tell the size of their whole
 * cache.
 */
export function cacheSize() {
  const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
  return files.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0)
}

/** Lets the server clear the browser's cache, which a page cannot do itself. */
export async function clearCache() {
  performance.clearResourceTimings()
  await fetch('/cache', { method: 'DELETE' }).catch(() => {})
}
