import type { QuickReply } from '../../src/contract/chat'
import { REMOTE_NAMES } from '../buying/regions'
import { atHome, sceneIn, stillLife } from '../pictures/addresses'
import { shownPrice } from '../prices'
import type { ChatMessage, Merchant } from '../store'
import { admitNoAnswer, describeContact, findSubject, hasGoods, isSent, type AnswerContext } from './context'
import { describeCoupons, describeFreight, describePrice } from './costs'
import {
  describeChoices,
  describeCustomisation,
  describeFacts,
  describeNamedFacts,
  describeStock,
  describeWrapping,
} from './goodsFacts'
import {
  describeCourier,
  describeOrder,
  explainAddress,
  explainCancellation,
  explainDamage,
  explainInvoice,
  explainLateParcel,
  explainReturn,
} from './orderAnswers'
import {
  describeBooking,
  describeCollection,
  describeHours,
  describePlaces,
  describeShipping,
} from './places'

type Answer = Pick<ChatMessage, 'kind' | 'msg'>
type Describe = (context: AnswerContext) => string

/** Classes, tickets and cards do not come by parcel, and need another answer. */
const bySending =
  (describeSent: Describe, describeOther: Describe): Describe =>
  (context) =>
    (hasGoods(context) && !isSent(context.goods) ? describeOther : describeSent)(context)

const describeDelivery: Describe = (context) =>
  context.ordered ? describeOrder(context) : describeShipping(context)

function takePicture(context: AnswerContext): string | Answer {
  if (!hasGoods(context)) return describeStock(context)
  // The picture shows the item in a home, as if the agent had taken it.
  return { kind: 'image', msg: stillLife(`${atHome(sceneIn(context.goods.image), 0)}.600x600`) }
}

const SIZES =
  /^[高长宽]度?$|径$|尺[寸码]|容量|净含量|净重|重量|克重|规格|开本|幅宽|画心|印面|头围|圈口|器型|成品/
const WEIGHT = /[净克]重|重量|净含量|规格/
const MATERIALS = /材质|[面里原配]料|成分|纸张|石料|内胆|技法|工艺|鞋[面底]|^釉$/
const CARE = /养护|洗/
const HEAT = /微波|耐温|加热/
const EXPIRY = /保质期|贮存|存放|开封后|有效期/
const CONTENTS = /内含|附件|配件|数量|件数|每期|规格/
const USE = /冲泡|食用|加热|煮饮|用笔/
const PROOF = /产地|作者|等级|检测|编号|证书/
const AUDIENCE = /适合|适龄/
const DURATION = /时长|用时/

/** The first topic that matches a question answers it. */
const topics: [RegExp, Describe | typeof takePicture][] = [
  [/人工|真人|机器人/, describeContact],
  [/发票|开票/, explainInvoice],
  // Refunds, coupons and codes do not come by parcel.
  [
    /退款.*(多久|几天|什么时候|到账|[没未])|[没未]有?(收到)?退[款钱]/,
    () => '退款会原路退回，到账时间以支付机构为准，进度可以在“我的-售后/退货”里查看。',
  ],
  [/[券码].*[没未]有?收?到|[没未]有?[收拿]到.*[券码]|差价|保价/, admitNoAnswer],
  [/(?<!有)[没未]有?([收送拿]到|到(货|件|包裹|手))|丢/, explainLateParcel],
  // 没到200元 and 时间还没到, for example, mean an amount and a time, not a parcel.
  [/(?<!有|时间还?)[没未]有?到[吗呢啊呀哦噢啦嘛]?(怎么(办|回事))?([^\p{L}\d]|$)/u, explainLateParcel],
  [/地址.*[改换错]|([改错]|换(?!货)).*地址/, explainAddress],
  [/取消|不想要.*了|不要了|[拍买选填]错/, explainCancellation],
  [
    /退.*[运邮]费|[运邮]费.*退/,
    bySending(() => '因质量问题退货，运费由商家承担；其他原因退货，运费要您自己付。', explainReturn),
  ],
  // 容易碎吗 is about the item. 怎么会碎 and 碎了 are about a parcel.
  [/(?<!么)[会易防怕]摔?[坏碎裂破漏](?!了)/, admitNoAnswer],
  [/坏|碎|裂(?!纹)|破|漏|瑕疵|磕|少[发寄]|[发寄]错|[货色图].*(不对|不一样|不符)/, explainDamage],
  [/退|换|无理由/, explainReturn],
  [/预约|报名/, describeBooking],
  [/你们在哪|[店室]在哪|在哪[里儿]?[上开]课/, describePlaces],
  [/几点[开关上下]|营业|[开关]门|[上开]课/, describeHours],
  [/自提|自取|到店[取拿]/, describeCollection],
  [/到店|门店|实体店/, describePlaces],
  [/[运邮]费|包邮/, describeFreight],
  [/顺丰|京东|圆通|中通|韵达|邮政|[什哪].*快递/, bySending(describeCourier, describeShipping)],
  [/卡密|卡号|核销码/, () => '付款以后，点开订单就能看到。'],
  [
    /到哪|物流|单号|[没不]动|还[没不]发货|发货?了[没吗]|催|尽快|快[点些]|太慢|(付款|下单|拍下?)了/,
    describeOrder,
  ],
  [/保质期|过期|有效期|放(多久|几天)|保存|存放/, describeFacts(EXPIRY)],
  [/微波|烤箱/, describeFacts(HEAT)],
  [/洗|保养|养护|[掉褪]色/, describeFacts(CARE)],
  [/课.*多(久|长)|时长|几个?小时/, describeFacts(DURATION)],
  [/^(大概|[还需得]?要|等)*(多久|几天)\P{L}*$/u, bySending(describeDelivery, describeFacts(DURATION))],
  // 保修多久 and 什么时候有货, for example, are not about a parcel.
  [
    /发货|寄出|能发|快递|(几天|多久|几号|什么时候)[才会能可以]*[到发收寄送做]|[到发寄送].*(几天|多久)|能收到|能到/,
    describeDelivery,
  ],
  [new RegExp(REMOTE_NAMES.replaceAll('、', '|')), describeFreight],
  [/礼盒|包装/, describeWrapping],
  [/照片|图片|实物|实拍/, takePicture],
  [/有货|现货|库存|缺货|补货/, describeStock],
  [/定制|定做|刻字|题字|刻名/, describeCustomisation],
  [/几岁|小朋友|孩子|小孩|宝宝/, describeFacts(AUDIENCE)],
  [/里面有|包含|配件|附件/, describeFacts(CONTENTS)],
  [/产地|哪[里儿]产/, describeFacts(/产地/)],
  [/[质联]保|保修/, describeFacts(/保修/)],
  [/正品|证书|是真的|真的[吗假]/, describeFacts(PROOF)],
  [/多重|重量/, describeFacts(WEIGHT)],
  [/尺[寸码]|装多少|多[大高宽]|多长(?!时间)|大小|[大小]一?[点号]|容量/, describeFacts(SIZES)],
  [/材质|材料|什么(做|木|布|皮)|面料|成分|配料/, describeFacts(MATERIALS)],
  [/(?<!积分|券|红包)怎么[用喝吃泡]/, bySending(describeFacts(USE), describeShipping)],
  [/色(?![差温])|规格|几种|口味|(?<![尾付货])款/, describeChoices],
  [/多少钱|价[格钱位]/, describePrice],
  [
    /便宜|打折|折扣|活动|(?<!评)价|[太好这]贵|贵了/,
    (context) => (hasGoods(context) ? describePrice(context) : describeCoupons(context)),
  ],
  [/券|优惠/, describeCoupons],
  [/电话|联系方式/, describeContact],
  [/地址|位置|^在哪[里儿]?\P{L}*$/u, describePlaces],
  [/你好|您好|在吗|在么|哈喽/, () => '在的，请讲。'],
  [/谢|好的|收到/, () => '不客气，祝您生活愉快。'],
  [
    /[很真太好的](漂亮|好看)|(?<!不)(喜欢|满意)|不错|再看看|^([嗯哦好行]|ok|知道了|明白了?)+\P{L}*$/iu,
    () => '谢谢，有需要随时找我。',
  ],
]

/** Names topics that apply to the item. */
function offerHelp({ goods }: AnswerContext) {
  if (!goods) return ''
  if (isSent(goods)) return '想了解规格、发货还是运费？'
  return goods.storeIds.length ? '想了解地址、营业时间还是怎么用？' : '想了解怎么用吗？'
}

/**
 * The agent's answer to the last of `lines`. `priceOf` gives the prices at the place where the user asks, such as a
 * live room.
 */
export function answerTo(
  merchant: Merchant,
  lines: ChatMessage[],
  now: number,
  priceOf = shownPrice,
): Answer {
  const { kind, msg, userId } = lines.at(-1)!
  const context = { merchant, userId, now, priceOf, ...findSubject(merchant, lines) }
  const textAnswer = (text: string): Answer => ({ kind: 'text', msg: text })
  if (merchant.isHotel || merchant.isRestaurant)
    return textAnswer(`您好，${merchant.name}的事请拨打 ${merchant.mobile}。`)
  if (kind === 'image') return textAnswer('图片收到了。您是想找相近的款式，还是商品有什么问题？')
  if (kind === 'audio') return textAnswer('抱歉，我这边暂时听不了语音，麻烦您打字告诉我。')
  if (kind === 'goods') return textAnswer(`${describeStock(context)}${offerHelp(context)}`)
  if (kind === 'order') return textAnswer(`${describeOrder(context)}请问需要什么帮助？`)
  const answer = topics.find(([topic]) => topic.test(msg))?.[1](context) ?? describeNamedFacts(context, msg)
  return typeof answer === 'string' ? textAnswer(answer) : answer
}

/** Frequent questions, with answers that need no agent. */
export function quickReplies(merchant: Merchant, now: number): QuickReply[] {
  if (merchant.isHotel || merchant.isRestaurant) return []
  const context = { merchant, userId: 0, now, priceOf: shownPrice }
  return [
    { keyword: '什么时候发货？', reply: describeShipping(context) },
    { keyword: '运费怎么算？', reply: describeFreight(context) },
    { keyword: '路上磕碰了，怎么换？', reply: explainDamage(context) },
  ]
}
