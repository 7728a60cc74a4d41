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
 * Records the referrer of every page and the time spent there (on the main tab page per slot of the tab bar), and
 * ignores the back button right after a page was shown: the user probably meant the previous page.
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

/** Pages whose queries can contain personal data, or the codes of vouchers and gifts. */
const PRIVATE_PAGES = /^(topic\/setting\/add_address$|(pages-boost\/present|pages\/(e_voucher|login))\/)/

/** The address of a page for usage reports. */
export function addressOf(page: Page | undefined) {
  if (!page) return ''
  return page.route + (PRIVATE_PAGES.test(page.route) ? '' : queryText(page.query))
}

/** Whether nothing was tapped since the top page was shown. */
export const isBeforeFirstTap = () => tappedAt() < shownAt

function reportStay(page: Page) {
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
      reportStay(page)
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
    const pageBelow = pages().at(-2)
    const tab = (page.vm as { app_checked?: number }).app_checked ?? 1
    stays.set(page, {
      since: uptime(),
      record: { path, referrer: addressOf(pageBelow), is_entry: trail.isEntry },
      tab,
    })
  },

  hide(page) {
    reportStay(page)
    stays.delete(page)
  },

  isBackIgnored: () => uptime() - shownAt < BACK_GUARD,

  // After a login, the forward button must not open its pages again: the login page would sign the user out.
  isForwardIgnored: (route) =>
    Boolean(storedToken()) && (route === LOGIN_PAGE || LOGIN_STEPS.includes(route)),
}
