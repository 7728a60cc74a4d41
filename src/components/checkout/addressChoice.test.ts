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
  ['the one of last time is asked for once', home, [home], undefined, [1], 10],
  [
    'one that lies elsewhere by now is asked for again',
    { ...home, area_id: 9 },
    [home],
    undefined,
    [1, 1],
    10,
  ],
  ['another default one takes its place', office, [home, office], undefined, [2, 1], 10],
  ['one that is gone leaves none', home, [], undefined, [1, undefined], undefined],
  ['the chosen one holds', home, [home, office], office, [2], 20],
])('freight is never that of another address: %s', async (_case, usual, book, chosen, asked, area) => {
  Object.assign(phone, { usual, book })
  const ask = vi.fn(async (to: Destination | null) => to?.area_id)
  const to = Object.assign(addressChoice(), { address: chosen })
  expect(await to.requestForAddress(ask)).toBe(area)
  expect(ask.mock.calls.map(([place]) => place?.id)).toEqual(asked)
})
