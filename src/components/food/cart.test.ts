import { expect, test, vi } from 'vitest'
import { addDishToCart } from './addDishToCart'
import { foodCart } from './cart'

const server = vi.hoisted(() => ({ dishes: [] as object[] }))
vi.mock('@/components/checkout/withLoading', () => ({}))
vi.mock('@/config/api', () => ({
  api: { v2food_cart: async () => ({ data: { list: [...server.dishes] }, now: 1 }) },
}))
vi.mock('@/config/sendOnce', () => ({ sendOnce: (_action: unknown, send: () => unknown) => send() }))
vi.mock('@/config/session', () => ({ storedToken: () => 'token' }))

test('a cart that loads while a dish is being added contains it', async () => {
  void addDishToCart({}, async () => {
    await new Promise((done) => setTimeout(done))
    return server.dishes.push({ products: {} })
  })
  const cart = foodCart('onSite')
  await cart.live.sync()
  expect(cart.lines).toHaveLength(1)
})
