import type { OpeningHours, PickupStore } from '../records'
import { merchantIds, type MerchantName } from './merchants'

const workdays = ['周一', '周二', '周三', '周四', '周五']
const weekend = ['周六', '周日']
const daily: OpeningHours[] = [{ weeks: [...workdays, ...weekend], startTime: '10:00', endTime: '20:00' }]

type Plan = [merchant: MerchantName, name: string, address: string, coordinate: string, hours: OpeningHours[]]

const plans: Plan[] = [
  ['lanyuan', '澜园小铺 东门店', '上海市徐汇区澜园路 18 号东门一层', '31.1886,121.4365', daily],
  [
    'lanyuan',
    '澜园小铺 文化馆店',
    '上海市徐汇区澜园路 18 号文化馆二层',
    '31.1893,121.4352',
    [{ weeks: [...workdays.slice(1), ...weekend], startTime: '10:00', endTime: '17:30' }],
  ],
  [
    'jiaoshi',
    '澜园手作教室',
    '上海市徐汇区澜园路 22 号 3 号楼一层',
    '31.1879,121.4371',
    [
      { weeks: workdays, startTime: '13:00', endTime: '21:00' },
      { weeks: weekend, startTime: '09:30', endTime: '21:00' },
    ],
  ],
  ['jiaoshi', '手作教室 河边工坊', '上海市徐汇区望河街 7 号', '31.1812,121.4598', daily],
  [
    'lanyuan',
    '澜园东门 夜游入口',
    '上海市徐汇区澜园路 18 号东门',
    '31.1885,121.4367',
    [{ weeks: ['周五', ...weekend], startTime: '19:00', endTime: '21:30' }],
  ],
]

export function seedStores(): PickupStore[] {
  return plans.map(([merchant, name, address, coordinate, hours], n) => ({
    id: n + 1,
    merchantId: merchantIds[merchant],
    name,
    address,
    coordinate,
    mobile: `021-6400180${n + 1}`,
    hours,
  }))
}
