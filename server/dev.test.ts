import Fastify from 'fastify'
import { expect, it } from 'vitest'
import { devRoutes } from './dev'

it.each([
  [200, { host: '127.0.0.1:5180' }],
  [200, { host: 'localhost:5180', origin: 'http://localhost:5180' }],
  [403, { host: 'localhost:5180', origin: 'http://elsewhere.example' }],
  [403, { host: 'elsewhere.example' }],
  [403, { host: 'localhost:5180', 'x-forwarded-proto': 'https' }],
])('accepts only local requests: status %i for the headers %o', async (status, headers) => {
  const server = Fastify()
  await server.register(devRoutes, { prefix: '/dev' })
  expect((await server.inject({ url: '/dev/sms?mobile=1', headers })).statusCode).toBe(status)
})

it('accepts an empty body, and reports an unknown live room', async () => {
  const server = Fastify()
  await server.register(devRoutes, { prefix: '/dev' })
  const post = (url: string, body: string) =>
    server.inject({
      method: 'POST',
      url,
      headers: { host: 'localhost', 'content-type': 'application/json' },
      body,
    })
  expect((await post('/dev/reset', '')).json()).toEqual({ reset: true })
  expect((await post('/dev/live', '{"live_id":1}')).json()).toEqual({ done: false })
})
