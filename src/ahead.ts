import type { FeedTab } from '@/contract/v4homepage'
import { askAhead } from '@/config/api/request'
import { jumpHttp } from '@/config/common/picture'
import { parseJson } from '@/kit/http'
import { showAhead } from '@/kit/launch'

/**
 * Stands in the page itself and runs before the app has arrived: when it opens on the home page, the feed is on its
 * way meanwhile, and its first picture is seen before the app is there.
 */
async function showHome() {
  const reply = await askAhead('v4homepage.index')
  const { data } = (parseJson(reply?.text ?? '') ?? {}) as { data?: FeedTab }
  const first = data?.template?.[0]
  if (first?.style === 28 && first.items[0]) showAhead(jumpHttp(first.items[0].image_url, 750))
}

if (globalThis.location.hash === '#/pages/tab/tab') void showHome()
