import type { FeedTab } from '@/contract/v4homepage'
import { askAhead } from '@/config/api/request'
import { imageSource } from '@/config/common/picture'
import { parseJson } from '@/kit/http'
import { announced, showAhead } from '@/kit/launch'

/**
 * Stands in the page itself and runs before the app has arrived: when it opens on the home page, its first picture is
 * seen before the app is there, and the feed is on its way meanwhile.
 */
async function showHome(picture: HTMLImageElement | undefined) {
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
if (globalThis.location.hash === '#/pages/tab/tab') void showHome(picture)
