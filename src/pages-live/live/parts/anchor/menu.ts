import { route } from '@/kit/route'

interface Entry {
  name: string
  icon: string
  address: string
  /** Feature that must be enabled for this entry. Commission also requires live rooms. */
  requires?: 'live' | 'commission'
}

export const anchorMenu = (user_id: number): Entry[] => [
  { name: '我的商品', icon: 'package', address: '/pages-live/live/goods?type=2' },
  { name: '主播账单', icon: 'receipt-yuan', address: '/pages-live/live/bill', requires: 'commission' },
  { name: '实名认证', icon: 'id', address: '/topic/setting/account_legalize', requires: 'live' },
  { name: '账户信息', icon: 'credit-card', address: '/pages-live/live/account', requires: 'commission' },
  {
    name: '违规记录',
    icon: 'shield-exclamation',
    address: '/pages-live/live/violation_log',
    requires: 'live',
  },
  { name: '直播历史', icon: 'history', address: '/pages-live/live/history', requires: 'live' },
  {
    name: '我的橱窗',
    icon: 'building-store',
    address: route('/pages-live/record-video/user_goods', { user_id }),
  },
]
