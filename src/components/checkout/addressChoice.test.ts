import { expect, test, vi } from 'vitest'
import { addressChoice, type Destination } from './addressChoice'

const phone = vi.hoisted(() => ({ usual: undefined as unknown, book: [] as object[] }))
vi.mock('@/config/api', () => ({ api: { user_getusership: async () => ({ data: phone.book }) } }))
vi.mock('@/config/db', () => ({
  db: { get: () => phone.usual, set: (_key: string, value: unknown) => (phone.usual = value) },
}))

const home = { id: 1, area_id: 10, is_def: 1 }
const office = { id: 2, area_id: 20, is_def: 0 }

test.each([
  ['unchanged since the last purchase', home, [home], undefined, [1], 10],
  ['moved to another area since then', { ...home, area_id: 9 }, [home], undefined, [1, 1], 10],
  ['another default address by now', office, [home, office], undefined, [2, 1], 10],
  ['deleted since then', home, [], undefined, [1, undefined], undefined],
  ['chosen by the user', home, [home, office], office, [2], 20],
])('requests the freight for the current address: %s', async (_case, usual, book, chosen, asked, area) => {
  Object.assign(phone, { usual, book })
  const sendRequest = vi.fn(async (to: Destination | null) => to?.area_id)
  const to = Object.assign(addressChoice(), { address: chosen })
  expect(await to.requestForAddress(sendRequest)).toBe(area)
  expect(sendRequest.mock.calls.map(([place]) => place?.id)).toEqual(asked)
})
