/**
 * Stands in the page itself and runs before the app has arrived: what the first page shows, and the files it consists of,
 * are on their way meanwhile.
 */

import type { Goods } from '@/contract/goods'
import type { FeedTab } from '@/contract/v4homepage'
import { prefetchReply } from '@/config/api/request'
import { imageSource } from '@/config/common/picture'
import { parseJson } from '@/kit/http'
import { announced, fetchAhead, showAhead, showInsteadOfMark } from '@/kit/launch'
import { parseRoute } from '@/kit/route'
import { firstCalls, type Picture } from './firstCalls'

const HOME = 'pages/tab/tab'
const GOODS = 'pages/shangpin/shangpin_details'

declare global {
  /** The files of the pages in `firstCalls`, written into the page by the build. */
  var pageFiles: Record<string, string[]> | undefined
}

const { hash } = globalThis.location
const { route, query } = parseRoute(hash.slice(1))

/** The home page's first picture is seen before the app is there. */
async function showHome() {
  if (picture) showAhead(picture)
  // The browser takes care of it as soon as this script pauses, and what follows takes a slow phone a moment.
  await null
  const reply = await prefetchReply('v4homepage.index')
  if (picture) return
  // A server that does not name the picture beforehand does so in its reply.
  const first = firstOf(reply?.text ?? '')
  if (first) showAhead(imageOf(first))
}

const imageOf = (picture: string, width = 750) =>
  Object.assign(new Image(), { alt: '', fetchPriority: 'high', ...imageSource(picture, width) })

const dataOf = <Data>(text = '') => ((parseJson(text) ?? {}) as { data?: Data }).data

function firstOf(reply: string) {
  const first = dataOf<FeedTab>(reply)?.template?.[0]
  return first?.style === 28 ? first.items[0]?.image_url : undefined
}

/** A goods is seen as soon as its first picture is there. */
async function showGoods(reply: ReturnType<typeof prefetchReply>) {
  const { video_cover_url, album } = dataOf<Partial<Goods>>((await reply)?.text) ?? {}
  const first = video_cover_url || album?.[0]
  if (first) showInsteadOfMark(imageOf(first))
}

/** The page finds its largest picture there, or on its way. */
async function fetchPicture(asked: ReturnType<typeof prefetchReply>, pictureIn: (data: unknown) => Picture) {
  const data = dataOf((await asked)?.text)
  const { path, width } = data ? pictureIn(data) : {}
  if (path) imageOf(path, width)
}

const named = announced('picture')
// It comes with the page, wherever that opens. Kept now, it is there when the user gets home.
const picture = named ? imageOf(named) : undefined

if (route === HOME) void showHome()
else {
  // Through which channel somebody came is known to the app only.
  const isCounted = /channel_id|scene/.test(globalThis.location.href)
  const calls = isCounted ? [] : (firstCalls[route]?.(query) ?? [])
  const [first] = calls.map(({ method, fields, verb, picture }) => {
    const asked = prefetchReply(method, fields, verb)
    // A reply in which it cannot be found is the page's to deal with.
    if (picture) fetchPicture(asked, picture).catch(() => {})
    return asked
  })
  if (first && route === GOODS) void showGoods(first)
  globalThis.pageFiles?.[route]?.forEach(fetchAhead)
}
