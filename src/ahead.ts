import type { FeedTab } from '@/contract/v4homepage'
import { askAhead } from '@/config/api/request'
import { imageSource } from '@/config/common/picture'
import { parseJson } from '@/kit/http'
import { announced, fetchAhead, showAhead } from '@/kit/launch'
import { parseRoute } from '@/kit/route'
import { firstCalls } from './firstCalls'

/**
 * Stands in the page itself and runs before the app has arrived: what the first page shows, and the files it consists of,
 * are on their way meanwhile.
 */
const HOME = 'pages/tab/tab'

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
  const reply = await askAhead('v4homepage.index')
  if (picture) return
  // A server that does not name the picture beforehand does so in its reply.
  const first = firstOf(reply?.text ?? '')
  if (first) showAhead(imageOf(first))
}

const imageOf = (picture: string) => Object.assign(new Image(), { alt: '', ...imageSource(picture, 750) })

function firstOf(reply: string) {
  const { data } = (parseJson(reply) ?? {}) as { data?: FeedTab }
  const first = data?.template?.[0]
  return first?.style === 28 ? first.items[0]?.image_url : undefined
}

const named = announced('picture')
// It comes with the page, wherever that opens. Kept now, it is there when the user gets home.
const picture = named ? imageOf(named) : undefined

if (route === HOME) void showHome()
else {
  globalThis.pageFiles?.[route]?.forEach(fetchAhead)
  // Through which channel somebody came is known to the app only.
  const isCounted = /channel_id|scene/.test(globalThis.location.href)
  if (!isCounted) firstCalls[route]?.(query).forEach((call) => void askAhead(...call))
}
