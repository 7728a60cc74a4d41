import type { HotelRecord, RoomFacts, ServiceGroup } from '@/contract/hotel'
import { readList } from '../json'

export interface InfoEntry {
  icon: string
  title: string
  items: string[]
  /** Set if the items are sentences, which are not shown in columns. */
  isText?: true
}

type Category = Pick<InfoEntry, 'title' | 'icon'>

/** By the server's code of a category. */
export const hotelServices: Record<number, Category> = {
  1: { title: '餐饮服务', icon: 'tools-kitchen-2' },
  2: { title: '交通服务', icon: 'car' },
  3: { title: '前台服务', icon: 'bell' },
  4: { title: '公共区域', icon: 'armchair' },
  5: { title: '清洁服务', icon: 'wash' },
  6: { title: '安全与安保', icon: 'shield-check' },
  7: { title: '宠物', icon: 'paw' },
  8: { title: '住宿支付方式', icon: 'wallet' },
}
export const roomServices: Record<number, Category> = {
  1: { title: '清洁服务', icon: 'wash' },
  2: { title: '洗浴用品', icon: 'droplet' },
  3: { title: '客房布局和家具', icon: 'armchair' },
  4: { title: '网络与通讯', icon: 'wifi' },
  5: { title: '卫浴设施', icon: 'bath' },
  6: { title: '食品饮品', icon: 'coffee' },
  7: { title: '客房设施', icon: 'bed' },
  8: { title: '媒体科技', icon: 'device-tv' },
  9: { title: '厨房用品', icon: 'tools-kitchen-2' },
  10: { title: '便利设施', icon: 'plug' },
}

/** Parses services, which the server sends as JSON. Unreadable text has no entries. */
export function serviceEntries(text: string, categories: Record<number, Category>): InfoEntry[] {
  return readList<ServiceGroup>(text).map(({ value, list = [] }) => {
    const { title, icon } = categories[value] ?? { title: '', icon: '' }
    return { icon, title, items: list.map(({ name }) => name) }
  })
}

const PETS = ['', '不允许携带宠物', '可携带宠物', '请咨询酒店']

export function policyEntries(hotel: HotelRecord): InfoEntry[] {
  const entries: InfoEntry[] = [
    {
      icon: 'clock',
      title: '全日房入住与退房时间',
      items: [`入住时间：${hotel.in_after} 后`, `退房时间：${hotel.out_before} 前`],
    },
    { icon: 'id', title: '入住证件', items: [hotel.in_id_info] },
    { icon: 'users', title: '可接待人群', items: [hotel.in_person_info] },
    { icon: 'paw', title: '宠物', items: [PETS[hotel.in_pet_type] ?? ''] },
    { icon: 'dog', title: '服务型宠物', items: [hotel.in_pet_info] },
  ]
  return entries.map((entry) => ({ ...entry, isText: true }))
}

export const cityNotice =
  '为减少生活垃圾，本市酒店不再主动提供牙刷、梳子、浴擦、剃须刀、指甲锉、鞋擦等一次性用品。建议您随身带好自己的洗漱用具；若临时需要，可向前台或客房管家索取，我们会尽快送到房间。谢谢您与我们一起，让湖边的清晨少一点负担。'

const WINDOWS: Record<number, string> = { 1: '有窗', 2: '无窗', 3: '部分有窗' }

export const roomFacts = (room: RoomFacts): Category[] => [
  { icon: 'ruler-2', title: `${room.area}m²` },
  { icon: 'stairs', title: `${room.floor}层` },
  { icon: 'window', title: WINDOWS[room.has_window] ?? '' },
  { icon: 'users', title: `${room.person_count}人` },
  { icon: 'wifi', title: room.is_wifi_free ? 'WiFi免费' : 'WiFi收费' },
  { icon: 'smoking', title: room.can_smoke ? '可吸烟' : '禁烟' },
  { icon: 'bed', title: `${room.room_num}张大床${room.room_len}米` },
]
