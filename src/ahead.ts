import type { FeedTab } from '@/contract/v4homepage'
import { askAhead } from '@/config/api/request'
import { imageSource } from '@/config/common/picture'
import { parseJson } from '@/kit/http'
import { announced, showAhead } from '@/kit/launch'

/**
 * Stands in the page itself and runs before the app has arrived: when it opens on the home page, its first picture is
 * seen before the app is there, and the feed is on its way meanwhile.
 */
async function showHome() {
  const picture = announced('picture')
  show(picture)
  // The browser asks for it as soon as this script pauses, and what follows takes a slow phone a moment.
  await null
  const reply = await askAhead('v4homepage.index')
  // A server that does not name the picture beforehand does so in its reply.
  if (!picture) show(firstOf(reply?.text ?? ''))
}

function show(picture: string | undefined) {
  if (picture) showAhead(imageSource(picture, 750))
}

function firstOf(reply: string) {
  const { data } = (parseJson(reply) ?? {}) as { data?: FeedTab }
  const first = data?.template?.[0]
  return first?.style === 28 ? first.items[0]?.image_url : undefined
}

if (globalThis.location.hash === '#/pages/tab/tab') void showHome()
