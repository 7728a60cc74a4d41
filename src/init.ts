import { api } from '@/config/api'
import { knownUser, storedToken } from '@/config/session'
import { report } from '@/config/common/tracking'
import { events } from '@/config/events'
import { measureBars, shared } from '@/config/shared'
import { tools } from '@/config/tools'
import { setBadge } from '@/kit/phone'

/** The first page's own requests go first. */
const SETTINGS_DELAY = 400
const RED_POINT_DELAY = 300

function readSettings() {
  void tools.user_getsetting((reply) => {
    shared.$commission_open = reply !== false && Number(reply.data?.commission_open) === 1
  })
}

async function countUnread() {
  const reply = storedToken() ? await api.user_red_point() : { data: { count: 0 } }
  const count = (reply && reply.data?.count) || 0
  shared.$redPoint.count = count
  setBadge(count)
}

/** Makes ready what every page relies on, and starts the listeners that stay for the whole run. */
export function init() {
  tools.set_app_version()
  shared.$barInfo = measureBars()
  setTimeout(readSettings, SETTINGS_DELAY)
  // The app was closed while somebody signed in: whose phone it is now has to be known before his pages ask.
  if (storedToken() && !knownUser()) void api.user_info()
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
