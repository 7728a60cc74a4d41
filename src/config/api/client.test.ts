import { beforeEach, describe, expect, it, vi } from 'vitest'

const http = vi.hoisted(() => vi.fn())
const push = vi.hoisted(() => vi.fn())
const toast = vi.hoisted(() => vi.fn())
const top = vi.hoisted(() => ({ route: 'pages/tab/tab', isClosed: false }))
const topPage = vi.hoisted(() => vi.fn())
const callHook = vi.hoisted(() => vi.fn())
const tappedAt = vi.hoisted(() => vi.fn(() => 0))
const storage = vi.hoisted(() => new Map<string, unknown>())

vi.mock('@/kit/http', async (original) => ({ ...(await original<object>()), http }))
vi.mock('@/kit/stack', () => ({ callHook, push, topPage }))
vi.mock('@/kit/tappedCard', () => ({ tappedAt }))
vi.mock('@/kit/ui', async (original) => ({ ...(await original<object>()), reportRequestError: toast }))
vi.mock('@/kit/system', () => ({ deviceId: () => 'phone', uptime: () => 0 }))
vi.mock('@/kit/storage', () => ({
  readKey: (key: string) => storage.get(key),
  writeKey: (key: string, value: unknown) => void storage.set(key, value),
  removeKey: (key: string) => void storage.delete(key),
  storedKeys: () => [...storage.keys()],
}))

const { apiRequest } = await import('./client')
const { api } = await import('.')
const { resumeHeldRequests } = await import('../heldRequests')
const { hideLoading, layers, loadForTap, loading } = await import('@/kit/ui')

const reply = (body: unknown) => ({
  status: 200,
  text: typeof body === 'string' ? body : JSON.stringify(body),
})
const shownErrors = () => toast.mock.calls.map(([error]) => error.text)

beforeEach(() => {
  vi.clearAllMocks()
  storage.clear()
  storage.set('token', 'abcdefgh')
  top.route = 'pages/tab/tab'
  top.isClosed = false
  topPage.mockReturnValue(top)
  tappedAt.mockReturnValue(0)
  hideLoading()
})

describe('the result of a request', () => {
  it.each([
    ['a connection error', null, '网络错误,请重试'],
    ['a refusal', { status: false, data: 'd', msg: '库存不足' }, '库存不足'],
    ['a refusal without a message', { status: 0, data: '已售罄', msg: '' }, '已售罄'],
    ['a refusal without any text', { status: false, data: null, msg: '' }, '请求错误,请稍后重试'],
    ['an error page', '<h1>502</h1>', '请求错误,请稍后重试'],
    [
      'a refusal with a code that this method does not handle',
      { status: false, data: 10066, msg: '已下架' },
      '已下架',
    ],
  ])('%s returns false and shows the reason', async (_, body, text) => {
    http.mockResolvedValue(body && reply(body))
    expect(await apiRequest('cart.add', {} as never)).toBe(false)
    expect(shownErrors()).toEqual([text])
  })

  it('an empty reply returns false and shows no error', async () => {
    http.mockResolvedValue(reply(''))
    expect(await apiRequest('cart.add', {} as never)).toBe(false)
    expect(shownErrors()).toEqual([])
  })

  it.each(['guide.index', 'user.getsetting', 'user.trace'] as const)(
    'a connection error of %s returns false and is not shown',
    async (method) => {
      http.mockResolvedValue(null)
      expect(await apiRequest(method, {} as never)).toBe(false)
      expect(shownErrors()).toEqual([])
    },
  )

  it.each([
    ['of a read request is only for its page', 'goods.getlist', true],
    ['of a write request is shown', 'cart.add', false],
  ] as const)('a refusal %s after the user has left', async (_, method, hasLeft) => {
    http.mockImplementation(async () => {
      topPage.mockReturnValue({ route: 'pages/tab/live_list' })
      return reply({ status: false, msg: '已下架' })
    })
    expect(await apiRequest(method, {} as never)).toBe(false)
    expect(toast.mock.calls).toEqual([[{ text: '已下架', isRefusal: true, hasLeft }]])
  })

  it('a successful reply is returned unchanged, also if its status is a number', async () => {
    http.mockResolvedValue(reply({ status: 1, data: [], now: 5 }))
    expect(await apiRequest('user.getsetting', {})).toEqual({ status: 1, data: [], now: 5 })
  })

  it('a successful reply without data fails a read request, but not a write request', async () => {
    http.mockResolvedValue(reply({ status: true, msg: '操作成功' }))
    expect(await apiRequest('goods.getlist', {} as never)).toBe(false)
    expect(toast.mock.calls).toEqual([[{ text: '请求错误,请稍后重试', isRefusal: false, hasLeft: false }]])
    expect(await apiRequest('order.cancel', {} as never)).toMatchObject({ status: true })
  })

  it.each([
    ['goods.getlist', false],
    ['foodsorder.pre', false],
    ['couponcenter.index', { data: undefined }],
    ['v2coupon.usercoupon', { data: [] }],
    ['v2merdeco.notice', { data: { content: '' } }],
    ['order.cancel', { data: null }],
  ] as const)('null from %s is returned as %j', async (method, expected) => {
    http.mockResolvedValue(reply({ status: true, data: null, now: 5 }))
    expect(await apiRequest(method, {} as never)).toEqual(expected && { status: true, now: 5, ...expected })
    expect(shownErrors()).toEqual(expected ? [] : ['请求错误,请稍后重试'])
  })

  it('an empty object counts as an empty list if the method has one as its default', async () => {
    http.mockResolvedValue(reply({ status: true, data: {} }))
    expect(await apiRequest('v2coupon.usercoupon', {})).toMatchObject({ data: [] })
  })
})

describe('an expired login', () => {
  it.each([14007, '14007'])('clears the session and opens the login page once (%j)', async (data) => {
    storage.set('userInfo', { id: 1 })
    http.mockResolvedValue(reply({ status: false, data, msg: 'x' }))
    await Promise.all([apiRequest('order.del', {} as never), apiRequest('cart.add', {} as never)])
    expect([...storage.keys()]).toEqual([])
    expect(push.mock.calls).toEqual([['/pages/login/login']])
    expect(shownErrors()).toEqual([])
  })

  it('does not open a second login page', async () => {
    top.route = 'pages/login/login'
    http.mockResolvedValue(reply({ status: false, data: 14007 }))
    await apiRequest('user.info', {})
    expect(push).not.toHaveBeenCalled()
  })

  const signIn = () => {
    storage.set('token', 'next login')
    resumeHeldRequests(top as never)
  }
  const signInAsAnother = () => {
    signIn()
    top.isClosed = true
  }

  const blockTaps = () => void loadForTap(() => new Promise(() => {}))

  it.each([
    {
      what: 'repeats a read request after a login',
      method: 'user.info',
      then: signIn,
      isAgain: true,
    },
    { what: 'does not repeat a GET that writes', method: 'user.saveusership', then: signIn },
    {
      what: 'repeats no request of a closed page',
      method: 'user.info',
      then: signInAsAnother,
    },
    { what: 'fails under a loading indicator', method: 'user.info', first: loading },
    {
      what: 'fails while a tap waits for its reply',
      method: 'user.info',
      first: blockTaps,
      then: () => layers.value.at(-1)!.close(),
    },
    { what: 'fails when a loading indicator opens', method: 'user.info', then: loading },
  ] as const)('$what', async ({ method, ...steps }) => {
    const { first, then, isAgain }: { first?(): unknown; then?(): unknown; isAgain?: boolean } = steps
    http.mockResolvedValueOnce(reply({ status: false, data: 14007 }))
    http.mockResolvedValue(reply({ status: true, data: { id: 7 } }))
    const result = apiRequest(method, {} as never)
    first?.()
    await vi.waitFor(() => expect(push).toHaveBeenCalled())
    then?.()
    expect(await result).toEqual(isAgain ? expect.objectContaining({ data: { id: 7 } }) : false)
    expect(http).toHaveBeenCalledTimes(isAgain ? 2 : 1)
  })

  it('does not sign out another user who has signed in since', async () => {
    http.mockImplementation(async () => {
      storage.set('token', 'next user')
      return reply({ status: false, data: 14007 })
    })
    expect(await apiRequest('cart.add', {} as never)).toBe(false)
    expect(storage.get('token')).toBe('next user')
    expect(push).not.toHaveBeenCalled()
  })
})

describe('the data of the page', () => {
  const refused = { status: false, msg: '订单状态已变化' }

  it.each([
    ['are reloaded after a refused write request', 'order.confirm', refused, 1],
    ['are reloaded after a write request without a reply', 'order.confirm', null, 1],
    ['are not reloaded after a successful write request', 'order.confirm', { status: true }, 0],
    ['are not reloaded after a refused read request', 'order.details', refused, 0],
  ] as const)('%s', async (_, method, body, times) => {
    http.mockResolvedValue(body && reply(body))
    await apiRequest(method, {} as never)
    expect(callHook.mock.calls).toEqual(Array(times).fill([top, 'pageReturn']))
  })

  it('are reloaded only once per tap, even if the reload fails', async () => {
    http.mockResolvedValue(reply(refused))
    callHook.mockImplementationOnce(() => tappedAt.mockReturnValue(-1))
    await apiRequest('order.confirm', {} as never)
    await apiRequest('order.confirm', {} as never)
    expect(callHook).toHaveBeenCalledTimes(1)
  })
})

describe('user.info', () => {
  it('saves the user record before its caller gets it', async () => {
    http.mockResolvedValue(reply({ status: true, data: { id: 7 } }))
    const savedUser = await new Promise((done) => void api.user_info({}, () => done(storage.get('userInfo'))))
    expect(savedUser).toEqual({ id: 7 })
  })

  it('does not save the user record if the login has ended', async () => {
    http.mockImplementation(async () => {
      storage.delete('token')
      return reply({ status: true, data: { id: 7 } })
    })
    await apiRequest('user.info', {})
    expect(storage.has('userInfo')).toBe(false)
  })
})

describe('a request', () => {
  it('contains the login and the phone, and leaves the given fields unchanged', async () => {
    http.mockResolvedValue(null)
    const fields = { page: 1, where: { cat_id: 3 }, order: null }
    await apiRequest('goods.getlist', fields as never)
    const [address] = http.mock.calls[0]!
    const query = new URL(address).searchParams
    expect(Object.fromEntries(query)).toEqual({
      method: 'goods.getlist',
      token: 'abcdefgh',
      page: '1',
      where: '{"cat_id":3}',
      app_info: expect.any(String),
    })
    expect(JSON.parse(query.get('app_info')!)).toMatchObject({
      did: expect.stringMatching(/^[0-9a-f]{32}$/),
      platform: 4,
      channel_id: '0',
      scene: '',
    })
    expect(fields).toEqual({ page: 1, where: { cat_id: 3 }, order: null })
  })

  it('ignores a second tap until some time after the first reply, if its method requires that', async () => {
    vi.useFakeTimers()
    http.mockResolvedValue(null)
    const callback = vi.fn()
    const first = api.helpingactivities_check_goods({})
    expect(await api.helpingactivities_check_goods({}, callback)).toBe(false)
    await first
    await vi.advanceTimersByTimeAsync(1499)
    await api.helpingactivities_check_goods({})
    expect(http).toHaveBeenCalledTimes(1)
    await vi.advanceTimersByTimeAsync(1)
    await api.helpingactivities_check_goods({})
    expect(http).toHaveBeenCalledTimes(2)
    expect(callback).not.toHaveBeenCalled()
    vi.useRealTimers()
  })
})

it('a prefetched reply is used once, and requested again if it failed', async () => {
  const { prefetchReply } = await import('./request')
  const clock = vi.spyOn(performance, 'now').mockReturnValue(0)
  for (const [first, calls] of [
    [reply({ status: 1, data: 'ahead' }), 2],
    [null, 3],
  ] as const) {
    http
      .mockReset()
      .mockResolvedValue(reply({ status: 1, data: 'now' }))
      .mockResolvedValueOnce(first)
    void prefetchReply('v4homepage.index')
    const [one, two] = [await api.v4homepage_index(), await api.v4homepage_index()]
    expect([one && one.data, two && two.data]).toEqual([first ? 'ahead' : 'now', 'now'])
    expect(http).toHaveBeenCalledTimes(calls)
  }
  clock.mockRestore()
})
