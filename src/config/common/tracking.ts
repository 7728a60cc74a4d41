import { topPage } from '@/kit/stack'
import { isIos } from '@/kit/system'
import { api } from '../api'
import { deviceDigest } from '../api/request'
import { db } from '../db'
import { knownUser } from '../session'
import { addressOf } from '../pageObserver'
import { channelKey } from '../settings'
import { session, trail } from '../shared'

/** Reports are sent a little later, so that they do not compete with what the tap itself asks for. */
const TRACE_DELAY = 300
const GATHER_DELAY = 100
const AD_LOG_DELAY = 500

/** Addresses of hosted pages carry the login, also encoded within another address. It stays out of reports. */
export function withoutTokens(address: string) {
  return address.replace(/(token(?:=|%3D))[^&#"%]*/gi, '$1')
}

function clientVersion() {
  const version = db.get('$app_version') || ''
  return isIos() ? `APP(ios)-${version}` : `APP(${channelKey})-${version}`
}

/**
 * The report as the server takes it; pages call `report`. `path` is put behind the address of the present page; the keys of `data` replace
 * or join those of the report.
 */
export function user_trace(
  event_name: string,
  event_type: string,
  session: string,
  path: string,
  name: string,
  keyword = '',
  stay_time = 0,
  page_name = '',
  data: Record<string, unknown> = {},
) {
  if (typeof name !== 'string') return
  const record = {
    did: deviceDigest(),
    event_name,
    event_type,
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
    stay_time,
    page_name,
    ...data,
  }
  setTimeout(() => {
    const wechat = data.wx_info ? ` ---> ${data.wx_info}` : ''
    void api.user_trace({
      ...record,
      referrer: withoutTokens(record.referrer),
      path: withoutTokens(record.path),
      target: withoutTokens(addressOf(topPage())) + wechat,
    })
  }, TRACE_DELAY)
}

export interface Report {
  event: string
  /** What was tapped, in the words of whoever reads the reports. */
  name: string
  /** A tap, unless told otherwise. */
  type?: string
  /** The page's name in the reports, and what stands behind its address. */
  page?: string
  path?: string
  keyword?: string
  /** Seconds. */
  stay?: number
  /** Joins or replaces what every report tells. */
  more?: Record<string, unknown>
}

/** Reports what the user does. */
export function report({ event, name, type = 'click', page, path = '', keyword, stay, more }: Report) {
  user_trace(event, type, session, path, name, keyword, stay, page, more)
}

/** Counts one click of a campaign. */
export function gather_index(cl: string, remark: string) {
  const record = { user_id: knownUser()?.id ?? 0, source: 4, cl, remark }
  setTimeout(() => void api.gather_index(record), GATHER_DELAY)
}

/** Reports where an installation came from. */
export function ad_log(record: object) {
  setTimeout(() => void api.user_app_ad_log({ ...record }), AD_LOG_DELAY)
}
