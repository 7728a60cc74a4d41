export type Query = Record<string, string>
export type QueryValue = string | number | boolean | null | undefined

/** The table of pages adds its routes here. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface AppPages {}

type PagePath = `/${keyof AppPages}`

/**
 * An address. The compiler checks literal ones that begin with a folder of pages. An address from the server can be any
 * text.
 */
export type Address<Text extends string> = string extends Text
  ? Text
  : Text extends `/${'pages' | 'topic' | 'b2b'}${string}`
    ? Text extends PagePath | `${PagePath}?${string}`
      ? Text
      : PagePath
    : Text

/** Half of a character, left where a text was cut off. An address that contains one cannot be encoded. */
const HALF_CHARACTER = /\p{Cs}/gu

/** Adds a query to an address. The values are encoded here and decoded by `parseRoute`. */
export function route<Path extends string>(path: Address<Path>, query: Record<string, QueryValue> = {}) {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodeURIComponent(String(value).replace(HALF_CHARACTER, ''))}`)
  if (!pairs.length) return path
  return path + (path.includes('?') ? '&' : '?') + pairs.join('&')
}

/** Returns the text unchanged if it cannot be decoded: typed links can contain a single "%". */
export function decodeText(text: string) {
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
    query[decodeText(at < 0 ? pair : pair.slice(0, at))] = at < 0 ? '' : decodeText(pair.slice(at + 1))
  }
  return { route: resolvePath(path, base), query }
}

/** Relative paths start at the folder of `base`, and cannot leave the root folder. */
function resolvePath(path: string, base: string) {
  if (path.startsWith('/')) return path.slice(1)
  const parts = base.split('/').slice(0, -1)
  for (const part of path.split('/')) {
    if (part === '..') parts.pop()
    else if (part !== '.') parts.push(part)
  }
  return parts.join('/')
}

/** The query as text, for reports that name a page. */
export function queryText(query: Query) {
  return Object.entries(query)
    .map(([key, value], index) => `${index ? '&' : '?'}${key}=${value}`)
    .join('')
}
