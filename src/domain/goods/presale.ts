import type { Presale } from '@/contract/goods'
import { timeTextOrEmpty as time } from '../time'
import { isPaidAtOnce } from './currentOffer'

export function presaleSteps(presale: Presale): { title: string; lines: string[] }[] {
  const { pre_start_at, pre_end_at, pay_start_at, pay_end_at, last_delivery_at } = presale
  const booking = [`${time(pre_start_at)}~${time(pre_end_at)}`]
  const steps = isPaidAtOnce(presale)
    ? [
        { title: '流程', lines: ['1.全款预定', '2.发货'] },
        { title: '全款预定', lines: booking },
      ]
    : [
        { title: '流程', lines: ['1.支付定金', '2.支付尾款', '3.发货'] },
        { title: '定金', lines: booking },
        { title: '尾款', lines: [`${time(pay_start_at)}~${time(pay_end_at)}`] },
      ]
  return [...steps, { title: '最晚发货', lines: [time(last_delivery_at)] }]
}
