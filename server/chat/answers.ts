import type { QuickReply } from '../../src/contract/chat'
import { REMOTE_NAMES } from '../buying/regions'
import { atHome, sceneIn, stillLife } from '../pictures/addresses'
import { shownPrice } from '../prices'
import type { ChatMessage, Merchant } from '../store'
import { findSubject, type AnswerContext } from './context'
import {
  describeDelivery,
  describeFreight,
  describeOrder,
  describePayment,
  explainInvoice,
  explainReturn,
} from './orderAnswers'
import {
  admitNoAnswer,
  describeContact,
  describeFacts,
  describeShipping,
  describeStock,
  describeStores,
  describeUse,
} from './shopAnswers'

type Answer = Pick<ChatMessage, 'kind' | 'msg'>

/**
 * Subjects of questions, by their usual words. Each answer has the whole rule or all facts, so that it also suits
 * questions that only touch the subject. The first subject with an answer counts.
 */
const subjects: [RegExp, (context: AnswerContext, question: string) => string | undefined][] = [
  [/人工|真人|机器人|投诉|电话|差价|保价/, describeContact],
  [/发票|开票|专票/, explainInvoice],
  [/微信支付|支付宝|花呗|货到付款|付款方式|怎么付/, () => '付款时可以选微信支付或支付宝，不支持货到付款。'],
  [
    /到账|退款进度|收到退款|退款.*(没|多久|几天|时候)/,
    () => '有退款的，会原路退回，到账时间以支付机构为准，进度在“我的-售后/退货”里看。',
  ],
  [/取消|不想要|不要了|可以改|能改|怎么改|想改|改地址|拍错|买错|选错|填错|写错/, explainReturn],
  [/退|寄回(?!老?家)|换货|能换|可以换|想换|怎么换|不合适|不一样|售后|运费险/, explainReturn],
  [/质量问题|坏|碎了|破|裂了|漏发|漏了|瑕疵|少了|少发|发错/, explainReturn],
  [new RegExp(`运费|邮费|包邮|寄.*多少钱|${REMOTE_NAMES.replaceAll('、', '|')}`), describeFreight],
  [/还没到|还没发|没收到|到哪了|到哪里了|物流|单号|包裹|催|尽快|还要多久/, describeOrder],
  [/发货|能发|寄|快递|顺丰|送到|能收到|(时候|多久|几天|几号|今天|明天)(可以|能)?[发到]/, describeDelivery],
  [/有货|现货|库存|缺货|补货|没货|卖完|下架/, describeStock],
  [
    /券|优惠|便宜|打折|折扣|活动|多少钱|价格|太贵|好贵|成团|拼团|拼不成|抢购|预售|定金|尾款|剩下的钱/,
    describePayment,
  ],
  [/还要付钱|还差多少/, (context) => context.ordered && describeOrder(context)],
  [/怎么用|兑换|激活|入场|卡密|核销/, describeUse],
  [
    /自提|自取/,
    (context) => describeUse(context) ?? '商品页能选“线下核销码”的，可以到店自提；其他的只能寄。',
  ],
  [/门店|实体店|到店|地址|你们在哪|店在哪|上课|营业|开门|关门|几点|预约|报名/, describeStores],
  [/./, describeFacts],
]

/** Answers a question about one of the subjects; undefined for anything else. */
export function findAnswer(question: string, context: AnswerContext) {
  for (const [words, describe] of subjects) {
    const answer = words.test(question) && describe(context, question)
    if (answer) return answer
  }
}

const courtesies: [RegExp, string][] = [
  [/你好|您好|在吗|在么/, '在的，请讲。'],
  [/谢/, '不客气，祝您生活愉快。'],
  [/^(好的|好$|收到$|嗯|哦|ok|知道|明白)|再看看|漂亮|好看|不错|喜欢|拍了|下单了/i, '好的，有需要随时找我。'],
]

/** The agent's answer to the last of `lines`. */
export function answerTo(merchant: Merchant, lines: ChatMessage[], now: number): Answer {
  const { kind, msg, userId } = lines.at(-1)!
  const context = { merchant, userId, now, priceOf: shownPrice, ...findSubject(lines) }
  const write = (text: string): Answer => ({ kind: 'text', msg: text })
  if (merchant.isHotel || merchant.isRestaurant)
    return write(`您好，${merchant.name}的事请拨打 ${merchant.mobile}。`)
  if (kind === 'image') return write('图片收到了。您是想找相近的款式，还是商品有什么问题？')
  if (kind === 'audio') return write('抱歉，我这边暂时听不了语音，麻烦您打字告诉我。')
  if (kind === 'goods') return write(`${describeStock(context) ?? ''}想了解什么，请直接问我。`)
  if (kind === 'order') return write(`${describeOrder(context)}请问需要什么帮助？`)
  const answer = findAnswer(msg, context)
  // The picture shows the item in a home, as if the agent had taken it.
  if (!answer && context.goods && /照片|图片|实物|实拍/.test(msg))
    return { kind: 'image', msg: stillLife(`${atHome(sceneIn(context.goods.image), 0)}.600x600`) }
  // 您好，可以微波吗 is more than a greeting.
  const isQuestion = /[吗呢]|什么|怎么/.test(msg.replace('在吗', ''))
  const courtesy = isQuestion ? undefined : courtesies.find(([words]) => words.test(msg))
  return write(answer ?? courtesy?.[1] ?? admitNoAnswer(context))
}

/** Frequent questions, with answers that need no agent. */
export function quickReplies(merchant: Merchant, now: number): QuickReply[] {
  if (merchant.isHotel || merchant.isRestaurant) return []
  const context = { merchant, userId: 0, now, priceOf: shownPrice }
  return [
    { keyword: '什么时候发货？', reply: describeShipping(context) },
    { keyword: '运费怎么算？', reply: describeFreight(context) },
    { keyword: '路上磕碰了，怎么换？', reply: explainReturn(context) },
  ]
}
