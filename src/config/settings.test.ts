import { expect, test, vi } from 'vitest'

test('a build with another API server expects pictures, sockets and the H5 site there, too', async () => {
  vi.stubEnv('VITE_API_URL', 'https://shop.example:8443/api')
  const { endpoints } = await import('./settings')
  expect(endpoints).toMatchObject({
    apiUrl: 'https://shop.example:8443/api',
    h5Api: 'https://shop.example:8444',
    imgUrl: 'https://shop.example:8443',
    liveSocketPath: 'wss://shop.example:8443/ws/live',
  })
})
