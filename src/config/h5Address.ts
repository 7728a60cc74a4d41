import { parseJson } from '@/kit/http'
import { decodeText, parseRoute, route, type Query } from '@/kit/route'
import { webUrl } from '@/kit/web'
import { h5Api, mapApi, ownH5Origins } from './settings'

const HOME_PAGE = '/pages/order/my_order?type=0'
/** Parameters of H5 pages that belong to one user or visit. They are removed when such a page is shared. */
const APP_PARAMETERS = [
  'vomo_mini_token',
  'vomo_openid',
  '__vomo_token',
  '__platform',
  '_timestamp',
  '_isEntry',
  'channel_id',
  'scene',
  'scan_scene',
]

/** Reads the address from a `url` value: JSON text, which may still be encoded. */
export function unwrapAddress(text = '') {
  const record = parseJson(text) ?? parseJson(decodeText(text))
  const address = (record as { url?: unknown } | null | undefined)?.url
  return typeof address === 'string' ? address : ''
}

/** Returns the address that a web-view page has to show. A scanned link arrives as `q`, and may still be encoded. */
export function requestedAddress(query: Query) {
  const { q = '' } = query
  const link = q.includes('?') ? q : decodeText(q)
  const { url, __p_name, s_id, row_no, seat } = { ...query, ...parseRoute(link).query }
  if (__p_name === 'fsh') return h5Api + route('/pages/food/shop_home', { s_id, row_no, seat })
  return url === undefined ? mapApi + HOME_PAGE : unwrapAddress(url)
}

export function isOwnPage(address: string) {
  return ownH5Origins.includes(webUrl(address)?.origin ?? '')
}

function changeQuery(address: string, change: (query: URLSearchParams) => void) {
  const url = webUrl(address, h5Api)
  if (!url) return ''
  change(url.searchParams)
  // Some pages do not read "+" as a space.
  url.search = url.search.replaceAll('+', '%20')
  return url.href
}

/** Removes the app's parameters from an address. */
export function delParams(address: string) {
  return changeQuery(address, (query) => APP_PARAMETERS.forEach((name) => query.delete(name)))
}

/** Adds the app's parameters, for one of our own pages. */
export function addAppParameters(address: string, parameters: Record<string, string | number>) {
  return changeQuery(delParams(address), (query) => {
    for (const [name, value] of Object.entries(parameters)) query.set(name, String(value))
  })
}
