import { expect, it, vi } from 'vitest'

const sent = vi.hoisted(() => vi.fn())
const top = vi.hoisted(() => ({ route: 'pages/tab/tab', query: {} as Record<string, string> }))
vi.mock('../api', () => ({ api: { user_trace: sent } }))
vi.mock('../api/request', () => ({ deviceDigest: () => 'digest' }))
vi.mock('../db', () => ({ db: { get: () => '3.31.6' } }))
vi.mock('@/kit/stack', () => ({ topPage: () => top }))
vi.mock('@/kit/system', () => ({ isIos: () => false, uptime: () => 0 }))

const { report } = await import('./tracking')

it('reports the tapped page and the page it opened, without the login', () => {
  vi.useFakeTimers()
  report({ event: 'index_click', name: '首页=>广告=>茶', path: '?active=1', more: { id: 4 } })
  top.route = 'pages/webview'
  top.query = { url: '{"url":"https://h5.shop/?a=1&__vomo_token=secret&b=2&back=x%3Ftoken%3Dsecret%26c=3"}' }
  vi.runAllTimers()
  expect(sent).toHaveBeenCalledOnce()
  expect(sent.mock.calls[0]![0]).toMatchObject({
    path: 'pages/tab/tab?active=1',
    name: '首页-广告-茶',
    keyword: '',
    stay_time: 0,
    id: 4,
    target: 'pages/webview?url={"url":"https://h5.shop/?a=1&__vomo_token=&b=2&back=x%3Ftoken%3D%26c=3"}',
  })
})

it.each([
  ['b2b/my_exchange/my_exchange', { card: 'DY26010101', card_pwd: '26010101' }, '?card=&card_pwd='],
  ['pages/e_voucher/e_voucher_check', { verify_type: '1', verify_code: '26010101' }, ''],
  ['topic/setting/add_address', { type: 'edit', item: '{"mobile":"13800000001"}' }, ''],
])('does not report codes and addresses: %s', (route, query, reported) => {
  vi.useFakeTimers()
  Object.assign(top, { route, query })
  report({ event: 'click_bmm_scan', name: '扫码' })
  vi.runAllTimers()
  expect(sent.mock.lastCall![0]).toMatchObject({ path: route + reported })
})
