import { queryText } from '@/kit/route'
import { pages, type Page, type PageObserver } from '@/kit/stack'
import { uptime } from '@/kit/system'
import { tappedAt } from '@/kit/tappedCard'
import { events, type StayRecord } from './events'
import { resumeHeldRequests } from './heldRequests'
import { LOGIN_STEPS } from './routes'
import { storedToken } from './session'
import { trail } from './shared'

/**
 * What every page gets without asking for it: the chain of referrers, the time spent on it (on the main tab page
 * per tab), and a guard against a back press meant for the page before.
 */
const MAIN_TAB = 'pages/tab/tab'
const GUIDE_PAGE = 'pages/guide/guide'
const LOGIN_PAGE = 'pages/login/login'
const BACK_GUARD = 600

interface Stay {
  since: number
  record: Omit<StayRecord, 'stay_time'>
  tab: number
}

const stays = new WeakMap<Page, Stay>()
let shownAt = -Infinity

export function addressOf(page: Page | undefined) {
  return page ? page.route + queryText(page.query) : ''
}

/** What happens now on the page on top comes of its being shown, and not of a tap. */
export const isBeforeFirstTap = () => tappedAt() < shownAt

function report(page: Page) {
  const stay = stays.get(page)
  if (!stay) return
  const path = page.route === MAIN_TAB ? `${MAIN_TAB}?active=${stay.tab}` : stay.record.path
  events.emit('index_stopover_time', {
    ...stay.record,
    path,
    stay_time: Math.floor((uptime() - stay.since) / 1000),
  })
  stay.since = uptime()
}

export const pageObserver: PageObserver = {
  load(page) {
    const vm = page.vm!
    vm.isIndexPage = pages().length === 1
    if (page.route !== MAIN_TAB) return
    vm.$watch('app_checked', (tab: number) => {
      report(page)
      const stay = stays.get(page)
      if (stay) stay.tab = tab
    })
  },

  show(page) {
    shownAt = uptime()
    resumeHeldRequests(page)
    trail.navigateTime = -Infinity
    const path = addressOf(page)
    if (page.route !== GUIDE_PAGE) {
      trail.referrer = trail.newReferrer
      trail.newReferrer = path
    }
    const beneath = pages().at(-2)
    const tab = (page.vm as { app_checked?: number }).app_checked ?? 1
    stays.set(page, {
      since: uptime(),
      record: { path, referrer: addressOf(beneath), is_entry: trail.isEntry },
      tab,
    })
  },

  hide(page) {
    report(page)
    stays.delete(page)
  },

  back: () => uptime() - shownAt < BACK_GUARD,

  // A login that has succeeded is over: its page would end it by opening.
  forward: (route) => Boolean(storedToken()) && (route === LOGIN_PAGE || LOGIN_STEPS.includes(route)),
}
