/**
 * The build puts this script into the page itself, where it runs before the app has loaded. For some pages, it already
 * requests data, pictures or files.
 */

import type { Goods } from '@/contract/goods'
import type { FeedTab } from '@/contract/v4homepage'
import { prefetchReply } from '@/config/api/request'
import { imageSource } from '@/config/common/picture'
import { parseJson } from '@/kit/http'
import { serverTiming, preloadFile, showFirstPicture, replaceLogo } from '@/kit/launch'
import { parseRoute } from '@/kit/route'
import { firstRequests, type Picture } from './firstRequests'

const HOME = 'pages/tab/tab'
const GOODS = 'pages/shangpin/shangpin_details'

declare global {
  /** Files of the pages in `firstRequests`. The build inserts them. */
  var pageFiles: Record<string, string[]> | undefined
}

const { hash } = globalThis.location
const { route, query } = parseRoute(hash.slice(1))

/** Shows the home page's first picture while the app is loading, if its address is known by then. */
async function showHomePicture() {
  if (picture) showFirstPicture(picture)
  // The browser requests the picture only when this script pauses, and the next step takes a slow phone a moment.
  await null
  const reply = await prefetchReply('v4homepage.index')
  if (picture) return
  // If the server has not announced the picture, its address may be in the reply.
  const first = findHomePicture(reply?.text ?? '')
  if (first) showFirstPicture(imageOf(first))
}

const imageOf = (picture: string, width = 750) =>
  Object.assign(new Image(), { alt: '', fetchPriority: 'high', ...imageSource(picture, width) })

const dataOf = <Data>(text = '') => ((parseJson(text) ?? {}) as { data?: Data }).data

function findHomePicture(reply: string) {
  const first = dataOf<FeedTab>(reply)?.template?.[0]
  return first?.style === 28 ? first.items[0]?.image_url : undefined
}

async function showGoodsPicture(reply: ReturnType<typeof prefetchReply>) {
  const { video_cover_url, album } = dataOf<Partial<Goods>>((await reply)?.text) ?? {}
  const first = video_cover_url || album?.[0]
  if (first) replaceLogo(imageOf(first))
}

/** Starts to load a picture of a page without waiting for the page itself. */
async function preloadPicture(
  reply: ReturnType<typeof prefetchReply>,
  findPicture: (data: unknown) => Picture,
) {
  const data = dataOf((await reply)?.text)
  const { path, width } = data ? findPicture(data) : {}
  if (path) imageOf(path, width)
}

const announcedPicture = serverTiming('picture')
// The server announces the home page's picture also if another page opens. It is loaded then, too, for a later visit to
// the home page.
const picture = announcedPicture ? imageOf(announcedPicture) : undefined

if (route === HOME) void showHomePicture()
else {
  // Requests for these pages have to name the channel through which the user came: only the app can do that.
  const hasChannel = /channel_id|scene/.test(globalThis.location.href)
  const requests = hasChannel ? [] : (firstRequests[route]?.(query) ?? [])
  const [first] = requests.map(({ method, fields, verb, picture }) => {
    const reply = prefetchReply(method, fields, verb)
    // If the picture cannot be found in the reply, the page has to deal with that.
    if (picture) preloadPicture(reply, picture).catch(() => {})
    return reply
  })
  if (first && route === GOODS) void showGoodsPicture(first)
  globalThis.pageFiles?.[route]?.forEach(preloadFile)
}
