export type Query = Record<string, string>
export type QueryValue = string | number | boolean | null | undefined

/** Filled by the table of pages. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface AppPages {}

type PagePath = `/${keyof AppPages}`

/**
 * An address. One that is written out has to name a page: a tap that leads to no page does nothing, and nobody would
 * notice. What comes from the server may be any text.
 */
export type Address<Text extends string> = string extends Text
  ? Text
  : Text extends `/${'pages' | 'topic' | 'b2b'}${string}`
    ? Text extends PagePath | `${PagePath}?${string}`
      ? Text
      : PagePath
    : Text

/** Half a character, left by whoever cut a name through it. No address can hold one. */
const HALF = /\p{Cs}/gu

/** The one way to write an address with values in it: each value is encoded here and decoded by the page stack. */
export function route<Path extends string>(path: Address<Path>, query: Record<string, QueryValue> = {}) {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodeURIComponent(String(value).replace(HALF, ''))}`)
  if (!pairs.length) return path
  return path + (path.includes('?') ? '&' : '?') + pairs.join('&')
}

/** A bare "%" in a link that somebody typed: better the text as it stands than none. */
export function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

export function parseRoute(text: string, base = ''): { route: string; query: Query } {
  const [path = '', ...rest] = text.split('?')
  const query: Query = {}
  for (const pair of rest.join('?').split('&')) {
    if (!pair) continue
    const at = pair.indexOf('=')
    query[decoded(at < 0 ? pair : pair.slice(0, at))] = at < 0 ? '' : decoded(pair.slice(at + 1))
  }
  return { route: resolve(path, base), query }
}

/** Relative paths count from the directory of the page that opens them; climbing above the root stays there. */
function resolve(path: string, base: string) {
  if (path.startsWith('/')) return path.slice(1)
  const parts = base.split('/').slice(0, -1)
  for (const part of path.split('/')) {
    if (part === '..') parts.pop()
    else if (part !== '.') parts.push(part)
  }
  return parts.join('/')
}

/** Query text as the page received it, for reports that name a page. */
export function queryText(query: Query) {
  return Object.entries(query)
    .map(([key, value], index) => `${index ? '&' : '?'}${key}=${value}`)
    .join('')
}
