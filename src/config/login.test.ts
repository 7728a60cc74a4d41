import type { ComponentPublicInstance } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'

const stack = vi.hoisted(() => ({
  open: [] as { route: string; vm: object }[],
  back: vi.fn(),
  replace: vi.fn((text: string) => text.startsWith('/pages/')),
}))
const modal = vi.hoisted(() => vi.fn())
const api = vi.hoisted(() => ({ user_info: vi.fn(), user_bindclient: vi.fn(), channel_index: vi.fn() }))
const ad_log = vi.hoisted(() => vi.fn())
const send = vi.hoisted(() => vi.fn())
const storage = vi.hoisted(() => new Map<string, unknown>())

vi.mock('@/kit/stack', () => ({ ...stack, pages: () => stack.open }))
vi.mock('@/kit/ui', () => ({ modal, takeRequestError: () => {} }))
vi.mock('@/kit/storage', () => ({
  readKey: (key: string) => storage.get(key),
  writeKey: (key: string, value: unknown) => Boolean(storage.set(key, value)),
  removeKey: (key: string) => void storage.delete(key),
  storedKeys: () => [],
  windowStorage: { remove: () => {} },
}))
vi.mock('./api', () => ({ api }))
vi.mock('./api/request', () => ({ send }))
vi.mock('./common/navigation', () => ({ replacePage: (text: string) => stack.replace(text) }))
vi.mock('./common/tracking', () => ({ ad_log }))
vi.mock('./tools/device', () => ({ getClientInfo: () => {} }))
vi.mock('@/kit/system', () => ({ uptime: () => 0 }))

const { finishLogin } = await import('./login')
const { events } = await import('./events')

const self = {} as ComponentPublicInstance
const openPages = (...routes: string[]) => (stack.open = routes.map((route) => ({ route, vm: {} })))
const emitted: string[] = []
events.on('$login_page_back', () => emitted.push('back'))
events.on('app', ({ type }) => emitted.push(type))

beforeEach(() => {
  vi.clearAllMocks()
  storage.clear()
  emitted.length = 0
  openPages('pages/order/my_order', 'pages/login/login')[1]!.vm = self
  api.user_info.mockResolvedValue({ data: {} })
})

it('returns to the page that opened the login, and closes the pages above it', async () => {
  stack.open.push({ route: 'pages/login/yinsizhengce', vm: {} })
  expect(await finishLogin(self, { data: 'new' })).toBe(true)
  expect(emitted).toEqual(['websocket', 'back'])
  expect(stack.back.mock.calls).toEqual([[2]])
})

it.each([
  ['the only page', ['pages/login/login']],
  ['above another login page', ['pages/tab/tab', 'pages/login/login', 'pages/login/login']],
])('opens the main page when the login page is %s', async (_, routes) => {
  openPages(...routes).at(-1)!.vm = self
  await finishLogin(self, { data: 'new' })
  expect(stack.replace.mock.calls).toEqual([['/pages/tab/tab']])
  expect(stack.back).not.toHaveBeenCalled()
})

it("opens the channel's page if it is a page of the app", async () => {
  await finishLogin(self, { data: 'new' }, '/pages/gift/home')
  expect(stack.replace).toHaveBeenCalledWith('/pages/gift/home')
  expect(emitted).toEqual(['websocket'])
  await finishLogin(self, { data: 'new' }, 'javascript:steal()')
  expect(emitted.at(-1)).toBe('back')
})

it('offers to load the user record again, and signs out if the user refuses', async () => {
  api.user_info.mockResolvedValue(false)
  modal.mockResolvedValueOnce(true).mockResolvedValueOnce(false)
  expect(await finishLogin(self, { data: 'new' })).toBe(false)
  expect(api.user_info).toHaveBeenCalledTimes(2)
  expect(send).toHaveBeenCalledWith('user.logout', 'DELETE', {}, 'new')
  expect(storage.has('token')).toBe(false)
  expect(stack.back).not.toHaveBeenCalled()
})

it('does not sign in a user who has closed the page', async () => {
  openPages('pages/order/my_order')
  expect(await finishLogin(self, { data: 'new' })).toBe(false)
  expect(storage.has('token')).toBe(false)
})

it('reports a new account only once per installation', async () => {
  await finishLogin(self, { data: 'new', is_register: 1 })
  await finishLogin(self, { data: 'newer', is_register: 1 })
  expect(ad_log.mock.calls).toEqual([[{ conversion: 2 }]])
})
