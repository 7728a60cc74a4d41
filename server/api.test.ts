import { expect, it, vi } from 'vitest'
import Fastify from 'fastify'
import { apiRoutes, runMethod } from './api'
import { orderOf, Shopper } from './buying/fixture'
import { completePayment } from './buying/payments'
import { Refusal, type Call } from './call'
import { filmRoutes } from './contents/drawnFilms'
import { handlers } from './methods'
import { allowOrigin } from './network'
import { resetStore, store } from './store'
import { thisSecond } from './time'

const normalValues = [1, '13800000001', { 0: { products: { 0: {} } } }]
const oddValues: unknown[] = [
  null,
  7,
  true,
  'x',
  [null],
  [[1]],
  { 0: null },
  { 0: 7 },
  { a: {} },
  { toString: 1 },
]

it('every method replies or refuses, whatever the types of its fields', async () => {
  vi.spyOn(console, 'info').mockReturnValue()
  /** Each error once, with the fields that caused it. */
  const errors = new Map<string, object>()
  for (const method of Object.keys(handlers)) {
    resetStore()
    const [user] = store.users
    const call: Call = {
      token: '',
      user: user!,
      requireUser: () => user!,
      now: thisSecond(),
      origin: '',
      deviceId: '',
      sender: '',
    }
    const ask = (fields: object) =>
      runMethod(method, fields as Record<string, unknown>, call).catch((error) => {
        if (!(error instanceof Refusal)) errors.set(`${method} ${error}`, fields)
      })
    const names = new Set<string>()
    const get = (value: unknown) => (_target: object, name: string | symbol) => (
      names.add(String(name)),
      value
    )
    for (const value of normalValues) await ask(new Proxy({}, { get: get(value) }))
    const fields = (value: unknown) => Object.fromEntries([...names].map((name) => [name, value]))
    await ask({})
    for (const value of oddValues) {
      await ask(fields(value))
      for (const name of names)
        for (const other of normalValues) await ask({ ...fields(other), [name]: value })
    }
  }
  expect(errors).toEqual(new Map())
  // Thousands of requests take long on a busy machine.
}, 120_000)

it('refuses a very long list in a field for a number', async () => {
  const server = Fastify()
  apiRoutes(server)
  const ask = (goods_id: unknown[]) =>
    server.inject({ method: 'POST', url: '/api?method=goods.getgoodscomment', payload: { goods_id } })
  expect((await ask(Array(5000).fill(1))).json()).toMatchObject({ status: false })
  expect((await ask(Array(12).fill('1'.repeat(20_000)))).json()).toMatchObject({ status: false })
  expect((await ask(Array(140_000).fill(1))).statusCode).toBe(413)
})

it('a user with too many records cannot add more, but can still buy, cancel and sign out', async () => {
  resetStore()
  const [full, other] = [new Shopper(1), new Shopper(2)]
  const record = { userId: 1, type: 'shop', targetId: 101, content: '', at: 0 }
  store.complaints.push(...Array<typeof record>(10_000).fill(record))
  const complaint = { target_type: 'shop', target_id: 101, content: '广告' } as const
  await expect(full.request('live.complaint', complaint)).rejects.toThrow('记录过多')
  await other.request('live.complaint', complaint)

  const paid = await full.order(orderOf(100301))
  completePayment((await full.pay(paid)).id, full.now)
  const order_ids = await full.order(orderOf(100301, {}, { init_ts: 2000 }))
  await full.request('order.cancel', { order_ids, reason: '' })
  await full.request('order.del', { order_ids })
  await full.request('user.logout', {})
})

it('every reply contains the time, also for an unknown method such as "constructor"', async () => {
  const server = Fastify()
  apiRoutes(server)
  const ask = async (method: string) => (await server.inject(`/api?method=${method}`)).json()
  const now = expect.closeTo(Date.now() / 1000, -1)
  expect(await ask('user.getsetting')).toMatchObject({ status: true, now })
  expect(await ask('user.info')).toMatchObject({ status: false, now, data: 14007 })
  expect(await ask('constructor')).toMatchObject({ status: false, now })
})

it('lets an app with another origin send requests and films', async () => {
  const server = Fastify()
  allowOrigin(server, 'https://app.example')
  apiRoutes(server)
  const reply = await server.inject({ method: 'OPTIONS', url: '/api' })
  expect(reply.statusCode).toBe(204)
  expect(reply.headers).toMatchObject({
    'access-control-allow-origin': 'https://app.example',
    'access-control-allow-headers': expect.stringContaining('Authorization'),
  })
})

it.each([
  ['/api?method=discover.video&page=1&limit=9', 'films'],
  ['/api?method=live.list&page=1&limit=9', 'films'],
  ['/films/potter.json', 'static'],
])('an app with another origin can load what is in the reply to %s', async (url, folder) => {
  resetStore()
  const server = Fastify()
  apiRoutes(server)
  filmRoutes(server)
  const { body } = await server.inject({ url, headers: { host: 'shop.example' } })
  expect(body).toContain(`"http://shop.example/${folder}/`)
  expect(body).not.toMatch(/"\/(img|static|uploads|films)\//)
})
