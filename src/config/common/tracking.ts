import { topPage } from '@/kit/stack'
import { isIos } from '@/kit/system'
import { api } from '../api'
import { deviceDigest } from '../api/request'
import { db } from '../db'
import { savedUser } from '../session'
import { addressOf } from '../pageObserver'
import { channelKey } from '../settings'
import { session, trail } from '../shared'

/** Milliseconds before reports are sent, so that they do not delay more important requests. */
const TRACE_DELAY = 300
const GATHER_DELAY = 100
const AD_LOG_DELAY = 500

/**
 * Removes logins and card passwords from the address in a report. Addresses of H5 pages can contain the login token,
 * also encoded inside another address; links that redeem a card contain its password.
 */
function withoutSecrets(address: string) {
  return address.replace(/((?:token|(?:[?&]|%3F|%26)(?:card|card_pwd|code|sign))(?:=|%3D))[^&#"%]*/gi, '$1')
}

function clientVersion() {
  const version = db.get('$app_version') || ''
  return isIos() ? `APP(ios)-${version}` : `APP(${channelKey})-${version}`
}

export interface Report {
  event: string
  /** Name of the tapped element, or of what happened. */
  name: string
  /** "click" if omitted. */
  type?: string
  page?: string
  /** Appended to the address of the top page. */
  path?: string
  keyword?: string
  /** Seconds spent on the page. */
  stay?: number
  /** Further fields. They replace others of the same name. */
  more?: Record<string, unknown>
}

export function report({
  event,
  name,
  type = 'click',
  page = '',
  path = '',
  keyword = '',
  stay = 0,
  more = {},
}: Report) {
  // Names from server records may be missing.
  if (typeof name !== 'string') return
  const record = {
    did: deviceDigest(),
    event_name: event,
    event_type: type,
    referrer: trail.referrer,
    client_version: clientVersion(),
    is_entry: trail.isEntry,
    session,
    path: addressOf(topPage()) + path,
    name: name.replaceAll('=>', '-'),
    keyword,
    ip: '',
    cid: '',
    province: '未知',
    stay_time: stay,
    page_name: page,
    ...more,
  }
  setTimeout(() => {
    const wechat = more.wx_info ? ` ---> ${more.wx_info}` : ''
    void api.user_trace({
      ...record,
      referrer: withoutSecrets(record.referrer),
      path: withoutSecrets(record.path),
      target: withoutSecrets(addressOf(topPage())) + wechat,
    })
  }, TRACE_DELAY)
}

/** Counts a click. */
export function gather_index(cl: string, remark: string) {
  const record = { user_id: savedUser()?.id ?? 0, source: 4, cl, remark }
  setTimeout(() => void api.gather_index(record), GATHER_DELAY)
}

/** Reports the data of an installation. */
export function ad_log(record: object) {
  setTimeout(() => void api.user_app_ad_log({ ...record }), AD_LOG_DELAY)
}
