/** What a newer version changes. Only a patch can be put in place while the app runs. */
type Update = 'major' | 'minor' | 'patch'

/** Compares versions such as "3.31.6" part by part, as numbers. A part that is missing counts as 0. */
export function updateKind(local: string, server: string): Update | null {
  const [here, there] = [local, server].map((version) =>
    version.split('.').map((part) => parseInt(part) || 0),
  )
  for (const [place, kind] of (['major', 'minor', 'patch'] as const).entries()) {
    const step = (there![place] ?? 0) - (here![place] ?? 0)
    if (step) return step > 0 ? kind : null
  }
  return null
}

/**
 * Where an update package is fetched. It becomes part of the app, so it may only come from the app's own server,
 * by the same secure way; null for any other place.
 */
export function packageAddress(url: string, base: string): string | null {
  try {
    const address = new URL(/^http/i.test(url) ? url : base + url)
    return address.origin === new URL(base).origin ? address.href : null
  } catch {
    return null
  }
}
