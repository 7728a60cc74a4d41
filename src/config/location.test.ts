import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, it, vi } from 'vitest'
import * as network from '@/kit/http'
import { ws_direction, type Route } from './location'

vi.mock('@/kit/http', { spy: true })

function fetchRoute() {
  const routes: (Route | false)[] = []
  return ws_direction('30.2,120.1', '30.3,120.2', 'ebicycling', (route) => routes.push(route)).then(
    () => routes,
  )
}

it('returns the first of the shortest routes', async () => {
  const routes = [1200, 900, 900].map((distance, duration) => ({ distance, duration }))
  vi.mocked(network.http).mockResolvedValue({
    status: 200,
    text: JSON.stringify({ result: { routes } }),
    sentAt: 0,
  })
  expect(await fetchRoute()).toEqual([{ distance: 900, duration: 1 }])
})

it('returns false once if the reply is late', async () => {
  const slow = createServer(
    (_request, reply) => void setTimeout(() => reply.end('{"result":{"routes":[{}]}}'), 80),
  )
  await new Promise<void>((ready) => slow.listen(0, '127.0.0.1', ready))
  const { http } = await vi.importActual<typeof network>('@/kit/http')
  const { port } = slow.address() as AddressInfo
  // The same timeout, 500 times shorter.
  vi.mocked(network.http).mockImplementation((_url, request) =>
    http(`http://127.0.0.1:${port}`, { timeout: request!.timeout! / 500 }),
  )
  const routes = await fetchRoute()
  await new Promise((done) => slow.close(done))
  expect(routes).toEqual([false])
})
