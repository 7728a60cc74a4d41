import type { ChatMessage } from '../records'
import { atHome, stillLife } from '../pictures/addresses'
import { merchantIds, type MerchantName } from './merchants'
import { daysAgo } from '../time'

type Plan = [shop: MerchantName, from: 'me' | 'shop', days: number, msg: string, kind?: ChatMessage['kind']]

/** Older messages. All of them are read. */
const plans: Plan[] = [
  ['dengxia', 'me', 10, '灯罩脏了可以洗吗？'],
  ['dengxia', 'shop', 9.99, '纸灯罩不能碰水，用软毛刷轻轻扫灰就好'],
  ['banmu', 'me', 3.01, '丝巾有实物图吗？'],
  ['banmu', 'shop', 3, stillLife(`${atHome('scarf.rouge', 0)}.600x600`), 'image'],
  ['yijian', 'me', 2.01, '春茶什么时候到？'],
  ['yijian', 'shop', 2, '三月底开采，现在可以先预订'],
  ['tingshan', 'me', 1.02, '新壶第一次用，要怎么开壶？'],
  ['tingshan', 'shop', 1.01, '用温水里外冲净，再放进清水小火煮二十分钟，自然放凉就可以泡茶了。'],
  ['tingshan', 'me', 1, '记下了，谢谢'],
  ['tingshan', 'shop', 0.99, '不客气，祝您生活愉快。'],
]

export const seedChats = (now: number): ChatMessage[] =>
  plans.map(([shop, from, days, msg, kind = 'text'], index) => ({
    id: `seed_${index}`,
    userId: 1,
    merchantId: merchantIds[shop],
    from: from === 'me' ? 'consumer' : 'service',
    kind,
    msg,
    at: daysAgo(now, days),
    isRead: true,
  }))
