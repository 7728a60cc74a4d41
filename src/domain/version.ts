/** First part of the version number that the newer version changes. Only a patch is installed without asking. */
type Update = 'major' | 'minor' | 'patch'

/**
 * Compares versions such as "3.31.6" part by part. A missing part counts as 0. Null if the server has no newer version.
 */
export function updateKind(local: string, server: string): Update | null {
  const [localParts, serverParts] = [local, server].map((version) =>
    version.split('.').map((part) => parseInt(part) || 0),
  )
  for (const [place, kind] of (['major', 'minor', 'patch'] as const).entries()) {
    const step = (serverParts![place] ?? 0) - (localParts![place] ?? 0)
    if (step) return step > 0 ? kind : null
  }
  return null
}

/** Address of an update package; null if it is not on the app's own server with the same protocol. */
export function packageAddress(url: string, base: string): string | null {
  try {
    const address = new URL(/^http/i.test(url) ? url : base + url)
    return address.origin === new URL(base).origin ? address.href : null
  } catch {
    return null
  }
}
