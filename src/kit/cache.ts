/**
 * Pictures, texts and code that the browser keeps so that they need not be fetched again. It does not say how much that
 * is, but what this run has used of it.
 */
export function cacheSize() {
  const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
  return files.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0)
}

/** Has the server that gave the app tell the browser to drop them: no page can do so itself. */
export async function clearCache() {
  performance.clearResourceTimings()
  await fetch('/cache', { method: 'DELETE' }).catch(() => {})
}
