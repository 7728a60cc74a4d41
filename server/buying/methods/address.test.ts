import { beforeEach, expect, test } from 'vitest'
import { resetStore, store } from '../../store'
import { Shopper } from '../fixture'

beforeEach(resetStore)

test('the first address is the default one, also if its request comes twice', async () => {
  const user = new Shopper(2)
  store.addresses = []
  const save = (detail_info: string) => {
    const place = { id: 0, area_id: 310104, detail_info, is_def: 2 }
    return user.request('user.saveusership', { ...place, user_name: '阿青', tel_number: '13800000001' })
  }
  for (const place of ['澜园路 1 号', '澜园路 1 号', '枫林路 9 号']) await save(place)
  const { data } = await user.request('user.getusership', {})
  expect(data.map(({ address, is_def }) => [address, is_def])).toEqual([
    ['澜园路 1 号', 1],
    ['枫林路 9 号', 2],
  ])
})

test('addresses for meals are saved separately from those for parcels', async () => {
  const user = new Shopper(2)
  const parcels = (await user.request('user.getusership', {})).data
  const meals = async () => (await user.request('user.getusership', { tp: 1 })).data
  expect(await meals()).toEqual([])
  const place = {
    detail_info: '澜园文化馆',
    location: '31.1893,121.4352',
    provincs: '上海市',
    city: '上海市',
    district: '徐汇区',
  }
  const form = { ...place, tp: '1' as const, door: '2 楼', user_name: '阿青', tel_number: '13800000001' }
  await expect(user.request('user.saveusership', { ...form, location: '' })).rejects.toThrow('请选择地址')
  const id = (await user.request('user.saveusership', form)).data
  await user.request('user.editship', { ...form, id, door: '3 楼' })
  expect(await meals()).toMatchObject([
    { id, address: '澜园文化馆', door: '3 楼', location: '31.1893,121.4352' },
  ])
  await expect(new Shopper(null).request('user.removeship', { id })).rejects.toThrow('登录')
  await user.request('user.removeship', { id })
  expect(await meals()).toEqual([])
  expect((await user.request('user.getusership', {})).data).toEqual(parcels)
})
