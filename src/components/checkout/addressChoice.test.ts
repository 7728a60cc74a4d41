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
  ['unchanged', home, [home], undefined, [1], 10],
  ['in another area by now', { ...home, area_id: 9 }, [home], undefined, [1, 1], 10],
  ['no longer the default one', office, [home, office], undefined, [2, 1], 10],
  ['deleted', home, [], undefined, [1, undefined], undefined],
  ['replaced by the choice of the user', home, [home, office], office, [2], 20],
])('requests the freight if the last address is %s', async (_case, usual, book, chosen, asked, area) => {
  Object.assign(phone, { usual, book })
  const sendRequest = vi.fn(async (to: Destination | null) => to?.area_id)
  const to = Object.assign(addressChoice(), { address: chosen })
  expect(await to.requestForAddress(sendRequest)).toBe(area)
  expect(sendRequest.mock.calls.map(([place]) => place?.id)).toEqual(asked)
})
