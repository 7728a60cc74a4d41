import type { FeedTab } from '@/contract/v4homepage'
import { askAhead } from '@/config/api/request'
import { jumpHttp } from '@/config/common/picture'
import { parseJson } from '@/kit/http'

/**
 * Runs before the app itself has arrived: when it opens on the home page, the feed and its first picture are on
 * their way meanwhile.
 */
async function fetchHome() {
  const reply = await askAhead('v4homepage.index')
  const { data } = (parseJson(reply?.text ?? '') ?? {}) as { data?: FeedTab }
  const first = data?.template?.[0]
  if (first?.style === 28) new Image().src = jumpHttp(first.items[0]!.image_url, 750)
}

if (globalThis.location.hash === '#/pages/tab/tab') void fetchHome()
