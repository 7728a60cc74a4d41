import { api } from '@/config/api'
import { savedUser, storedToken } from '@/config/session'
import { report } from '@/config/common/tracking'
import { events } from '@/config/events'
import { measureBars, shared } from '@/config/shared'
import { tools } from '@/config/tools'
import { setBadge } from '@/kit/phone'

/** Milliseconds before missing settings are requested, so that the requests of the first page go first. */
const SETTINGS_DELAY = 400
const RED_POINT_DELAY = 300

async function countUnread() {
  const reply = storedToken() ? await api.user_red_point() : { data: { count: 0 } }
  // After an error, the last number is more likely to be right than 0.
  if (!reply) return
  const count = reply.data?.count || 0
  shared.$redPoint.count = count
  setBadge(count)
}

/** Prepares what pages need, and starts listeners that run until the app is closed. */
export function init() {
  tools.set_app_version()
  shared.$barInfo = measureBars()
  setTimeout(() => void tools.user_getsetting(() => {}), SETTINGS_DELAY)
  // A login is incomplete without the user record.
  if (storedToken() && !savedUser()) void api.user_info()
  tools.getClientInfo((client) => void api.user_bindclient({ ...client }))
  events.on('kx-red-point', () => setTimeout(() => void countUnread(), RED_POINT_DELAY))
  events.on('index_stopover_time', (stay) =>
    report({
      event: 'index_stopover_time',
      type: 'stay',
      name: '停留时间',
      page: '页面统一停留',
      more: { ...stay },
    }),
  )
}
