import { Brush, oval } from './brush'
import { drawHead } from './scenery'
import { picture } from './stillLife'
import { APP_LOGO_PATH } from './things/parts'
import { escape, RED, SERIF } from './words'

/** Pictures that present something, such as a campaign. */

const WIDE = 750
const SANS = 'PingFang SC,HarmonyOS Sans SC,MiSans,Noto Sans SC,Noto Sans CJK SC,sans-serif'
const HEAD = 800

type Row = [title: string, text: string, thing: string]
type Part =
  | { kind: 'steps' | 'pairs'; title: string; rows: Row[] }
  | { kind: 'tickets'; title: string; rows: [amount: string, rule: string][] }
  | { kind: 'days'; title: string; rows: [day: string, title: string, text: string][] }

interface Poster {
  scene: string
  title: string
  over: string
  /** Colour of the text above the title. `ink` is for headings and accents, `ground` for the background. */
  over_ink: string
  ink: string
  ground: [string, string]
  /** Text of a button in the picture. The page places a real button over it. */
  button?: string
  parts: Part[]
  closing?: string
}

interface Style {
  size: number
  fill: string
  weight?: number
  family?: string
  middle?: boolean
  spacing?: number
}

const write = (
  text: string,
  x: number,
  y: number,
  { size, fill, weight = 400, family = SANS, middle, spacing = 0 }: Style,
) =>
  `<text x="${x}" y="${y}" font-family="${family}" font-size="${size}" font-weight="${weight}" fill="${fill}"${middle ? ' text-anchor="middle"' : ''}${spacing ? ` letter-spacing="${spacing}"` : ''}>${escape(text)}</text>`

/** Breaks a text into lines of `most` characters, or a few more if a punctuation mark follows. */
function breakLines(text: string, most: number) {
  const lines = ['']
  for (const character of text) {
    if (lines.at(-1)!.length >= most && !'，。、！？；”'.includes(character)) lines.push('')
    lines[lines.length - 1] += character
  }
  return lines
}

const paragraph = (text: string, x: number, y: number, most: number, style: Style) =>
  breakLines(text, most)
    .map((line, index) => write(line, x, y + index * style.size * 1.5, style))
    .join('')

const box = (x: number, y: number, w: number, h: number, fill: string, r = 28) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}"/>`

const NOTE = { size: 25, fill: '#5d5751' }

/** Shows the things of a scene above y. */
const thing = (words: string, x: number, y: number, size: number) =>
  `<image x="${x - size / 2}" y="${y - size * 0.94}" width="${size}" height="${size}" href="/img/thing/${words}.${size}x${size}.svg"/>`

/** Each layout draws its rows from y downwards, and returns their height, too. */
const layouts: {
  [Kind in Part['kind']]: (rows: never, y: number, ink: string) => [string, number]
} = {
  steps(rows: Row[], y, ink) {
    const drawn = rows.map(([title, text, words], index) => {
      const top = y + index * 214
      return (
        box(24, top, 702, 194, '#fffdf8') +
        write(String(index + 1), 72, top + 84, {
          size: 64,
          fill: ink,
          weight: 700,
          family: SERIF,
          middle: true,
        }) +
        write(title, 124, top + 68, { size: 34, fill: '#26221f', weight: 700, family: SERIF }) +
        paragraph(text, 124, top + 112, 15, NOTE) +
        thing(words, 630, top + 178, 160)
      )
    })
    return [drawn.join(''), rows.length * 214]
  },
  pairs(rows: Row[], y) {
    const drawn = rows.map(([title, text, words], index) => {
      const [x, top] = [24 + (index % 2) * 361, y + Math.floor(index / 2) * 410]
      return (
        box(x, top, 341, 390, '#fffdf8') +
        thing(words, x + 170, top + 244, 220) +
        write(title, x + 28, top + 296, { size: 32, fill: '#26221f', weight: 700, family: SERIF }) +
        paragraph(text, x + 28, top + 334, 11, { ...NOTE, size: 24 })
      )
    })
    return [drawn.join(''), Math.ceil(rows.length / 2) * 410]
  },
  tickets(rows: [string, string][], y, ink) {
    const wide = (702 - (rows.length - 1) * 16) / rows.length
    const drawn = rows.map(([amount, rule], index) => {
      const x = 24 + index * (wide + 16)
      return (
        box(x, y, wide, 190, '#fffdf8', 22) +
        box(x, y + 128, wide, 62, ink, 22) +
        `<rect x="${x}" y="${y + 128}" width="${wide}" height="24" fill="${ink}"/>` +
        write(amount, x + wide / 2, y + 88, {
          size: 62,
          fill: ink,
          weight: 700,
          family: SERIF,
          middle: true,
        }) +
        write(rule, x + wide / 2, y + 169, { size: 26, fill: '#fff8ec', weight: 500, middle: true })
      )
    })
    return [drawn.join(''), 210]
  },
  days(rows: [string, string, string][], y, ink) {
    const drawn = rows.map(([day, title, text], index) => {
      const top = y + 40 + index * 146
      return (
        write(day, 56, top + 36, { size: 34, fill: ink, weight: 700, family: SERIF }) +
        `<path d="${oval(214, top + 24, 9, 9)}" fill="${ink}"/>` +
        (index < rows.length - 1
          ? `<path d="M214 ${top + 42}v110" stroke="${ink}" stroke-opacity=".35" stroke-width="2"/>`
          : '') +
        write(title, 252, top + 36, { size: 32, fill: '#26221f', weight: 700, family: SERIF }) +
        paragraph(text, 252, top + 76, 17, NOTE)
      )
    })
    const tall = rows.length * 146 + 40
    return [box(24, y, 702, tall, '#fffdf8') + drawn.join(''), tall + 20]
  },
}

const guide = { over_ink: '#fff1d8', ink: '#a83a2c', ground: ['#f8e6cb', '#f3d3b0'] } as const

export const posters: Record<string, Omit<Poster, 'ground'> & { ground: readonly [string, string] }> = {
  'made-for-you': {
    scene: 'workshop',
    title: '定制',
    over: '一件东西 · 只为一个人',
    over_ink: '#5a4630',
    ink: '#2f5b66',
    ground: ['#f6f0e4', '#e6ddca'],
    parts: [
      {
        kind: 'pairs',
        title: '可以定制什么',
        rows: [
          ['刻一个名字', '钢笔、木梳、印章，字数见商品页', 'fountain-pen'],
          ['写一盏灯', '灯面上写你要说的话', 'written-lantern'],
          ['烧一只杯', '自己选釉色，自己画一笔', 'cup.celadon.plum-branch'],
          ['装一只礼盒', '里面放什么，由你来配', 'giftbox.jade'],
        ],
      },
      {
        kind: 'steps',
        title: '为什么值得等',
        rows: [
          ['一个人做完', '从选料到装盒，都是同一位师傅的手。', 'potters-wheel'],
          ['做之前先看稿', '稿子满意了才动手，可以改两次。', 'planner'],
          ['坏了能修', '每一件都有编号，师傅记得它。', 'teapot.celadon'],
        ],
      },
    ],
    closing: '先想好送给谁，剩下的交给我们。',
  },
  'made-step-by-step': {
    scene: 'workshop',
    title: '六步',
    over: '从一句话 · 到一件东西',
    over_ink: '#5a4630',
    ink: '#2f5b66',
    ground: ['#f6f0e4', '#e6ddca'],
    parts: [
      {
        kind: 'steps',
        title: '定制流程',
        rows: [
          ['说一说想法', '在商品页联系店铺，说清送给谁、什么时候要。', 'stationery'],
          ['看图稿', '两天内收到图稿和报价，可以改两次。', 'watercolours'],
          ['下单', '图稿定了再付款，买家留言里的字请核对一遍。', 'seal-stone'],
          ['动手做', '刻字三天，烧制两周。店铺会发来过程照片。', 'carving-tools'],
          ['验货', '装盒前拍照给你看，不满意就重做。', 'mirror'],
          ['寄出', '单独装箱，保价寄送，破损包赔。', 'parcel'],
        ],
      },
    ],
    closing: '定制的东西不支持无理由退货，有瑕疵包退换。',
  },
  encore: {
    scene: 'maple-river',
    title: '返场',
    over: '枫叶还红 · 好价还在',
    over_ink: '#6e3a34',
    ink: '#a8402f',
    ground: ['#f8ebdc', '#f0d2bd'],
    parts: [
      { kind: 'tickets', title: '券还能用', rows: [['¥25', '茶器满200'], ['¥40', '丝织满300'], ['¥45', '礼盒满300']] }, // prettier-ignore
      {
        kind: 'pairs',
        title: '补货到了',
        rows: [
          ['提梁壶', '第十一窑，最后一批', 'teapot.celadon'],
          ['晚霞长巾', '染坊又染了一缸', 'scarf.rouge'],
          ['竹骨纸灯', '灯面可以题字', 'lantern'],
          ['什锦点心匣', '当天做，当天寄', 'snack-tray.rouge'],
        ],
      },
    ],
    closing: '上次没赶上的，这次慢慢挑。',
  },
  'every-day': {
    scene: 'first-light',
    title: '每日',
    over: '每天一件 · 先到先得',
    over_ink: '#6e2f28',
    ink: '#a83a2c',
    ground: ['#f8ebdc', '#f3dcc4'],
    parts: [
      {
        kind: 'days',
        title: '这一周逛什么',
        rows: [
          ['周一', '茶与茶器', '把新的一周泡开。盖碗配岩茶。'],
          ['周二', '纸与笔', '写一封信，或者只写一页日记。'],
          ['周三', '饭桌', '碗碟叠起来，一人食也好好摆。'],
          ['周四', '丝与布', '长巾、抱枕，换一个颜色过冬。'],
          ['周五', '灯与香', '下班以后的那一小时。'],
          ['周末', '动手做', '拉坯、蓝染、木版，带孩子一起来。'],
        ],
      },
      {
        kind: 'steps',
        title: '怎么抢得到',
        rows: [
          ['提前点提醒', '开抢那天，手机会响一下。', 'clock'],
          ['地址先填好', '下单时不用再找，快人一步。', 'parcel'],
        ],
      },
    ],
    closing: '每天零点换一批，今天的只有今天有。',
  },
  'double-eleven-guide': {
    scene: 'harvest-moon',
    title: '攻略',
    over: '十一月十一 · 看完再逛',
    ...guide,
    parts: [
      {
        kind: 'days',
        title: '三段时间',
        rows: [
          ['一日起', '先领券', '领券中心里都有，先到先得。'],
          ['九日起', '加购物车', '先放进购物车，到时一起结算。'],
          ['十一日', '零点开抢', '限时购上新，售完即止。'],
        ],
      },
      {
        kind: 'steps',
        title: '省在哪里',
        rows: [
          ['跨店满减', '不同店铺的东西一起算。', 'gift-bag.rouge'],
          ['请朋友助力', '朋友点一下，价钱再低一些。', 'gift-tower.rouge'],
          ['两人成团', '拼着买，比一个人买便宜。', 'four-cups'],
          ['红包抵现', '结算时勾上红包，能抵就抵。', 'red-envelope'],
        ],
      },
    ],
    closing: '买需要的，送在意的。',
  },
  'holiday-guide': {
    scene: 'snow-evening',
    title: '双旦',
    over: '从圣诞　到元旦',
    over_ink: '#f3ecd9',
    ink: '#2f5a48',
    ground: ['#f3f7f4', '#d3e2dc'],
    parts: [
      {
        kind: 'days',
        title: '假期日历',
        rows: [
          ['24日', '平安夜', '点一支烛，等雪。'],
          ['25日', '圣诞', '拆一份礼，写一张卡片。'],
          ['31日', '跨年', '点一盏灯，和家人一起等零点。'],
          ['1日', '元旦', '新历上墙，年货街开张。'],
        ],
      },
      {
        kind: 'pairs',
        title: '送给谁',
        rows: [
          ['给爸妈', '一条盖毯，一罐好茶', 'blanket.checked'],
          ['给孩子', '会下雪的水晶球', 'snow-globe'],
          ['给朋友', '一支点得久的烛', 'candlejar'],
          ['给自己', '明年的第一本手帐', 'planner'],
        ],
      },
    ],
    closing: '雪会停，灯给你留着。',
  },
  'double-eleven': {
    scene: 'harvest-moon',
    title: '双十一',
    over: '十一月十一 · 先领券再逛',
    ...guide,
    button: '去领券中心',
    parts: [
      { kind: 'tickets', title: '三张都能领', rows: [['¥25', '茶器满200'], ['¥40', '丝织满300'], ['¥45', '礼盒满300']] }, // prettier-ignore
      {
        kind: 'steps',
        title: '省钱攻略',
        rows: [
          ['先领券', '店铺券和平台券可以一起用。', 'coupon'],
          ['再凑单', '跨店一起算，差一点就加一只小杯。', 'cup.celadon'],
          ['叫上朋友', '助力、拼团，两个人买更便宜。', 'gift-tower.rouge'],
        ],
      },
    ],
    closing: '十一月十一日零点，准时开抢。',
  },
  'summer-hosts': {
    scene: 'summer-sea',
    title: '招主播',
    over: '夏日主播招募 · 赢在起跑线',
    over_ink: '#14505c',
    ink: '#1f7486',
    ground: ['#fdf6e4', '#cfeae4'],
    parts: [
      {
        kind: 'pairs',
        title: '你来，我们给',
        rows: [
          ['一间直播间', '灯光和背景都布置好', 'live-phone'],
          ['一桌好东西', '样品先寄到你家', 'gift-bag.jade'],
          ['一位老师', '头三场有人陪着播', 'books'],
          ['一份收入', '每卖一件都有佣金', 'purse'],
        ],
      },
      {
        kind: 'steps',
        title: '三步报名',
        rows: [
          ['拍一分钟', '讲一件你喜欢的东西，不用剪。', 'phone-case'],
          ['发给我们', '在“人工客服”里说“我想当主播”。', 'stationery'],
          ['试播一场', '通过以后，夏天就开始了。', 'straw-hat'],
        ],
      },
    ],
    closing: '会说话就行，我们教你。',
  },
  'double-eleven-again': {
    scene: 'harvest-moon',
    title: '双十一',
    over: '又又又来了 · 先领券，再慢慢逛',
    ...guide,
    parts: [],
  },
  welcome: {
    scene: 'open-door',
    title: '见面礼',
    over: '第一次来 · 请收下',
    over_ink: '#ffe9c7',
    ink: '#a83a2c',
    ground: ['#e88a68', '#d0584a'],
    parts: [
      { kind: 'tickets', title: '', rows: [['¥8', '无门槛'], ['¥12', '满99'], ['¥30', '茶器满199']] }, // prettier-ignore
    ],
  },
}

/** Draws the poster with this name; null if there is none. */
export function poster(name = '') {
  if (!Object.hasOwn(posters, name)) return null
  const { scene, title, over, over_ink, ink, ground, button, parts, closing } = posters[name]!
  const words = { family: SERIF, middle: true }
  const size = title.length > 2 ? 112 : 140
  let y = parts.length ? HEAD + (button ? 36 : 0) : 760
  let body = ''
  if (name === 'welcome') body += thing('red-envelope', 375, 1430, 400)
  parts.forEach((part) => {
    if (part.title) {
      body += write(part.title, 375, y + 46, { ...words, size: 42, fill: ink, weight: 700, spacing: 3 })
      y += 84
    }
    const [drawn, tall] = layouts[part.kind](part.rows as never, y, ink)
    body += drawn
    y += tall + 36
  })
  if (closing) {
    body +=
      box(48, y + 20, 64, 64, RED, 12) +
      `<path transform="translate(55.5 ${y + 68})scale(.8)" fill="#fff" d="${APP_LOGO_PATH}"/>` +
      write(closing, 134, y + 62, { size: 28, fill: ink, weight: 500, family: SERIF })
    y += 130
  }
  // The page with the poster `welcome` does not scroll: the screen may crop it anywhere below the text.
  const height = Math.round(name === 'welcome' ? 1700 : y)
  const b = new Brush('z')
  const drawnButton = button
    ? `<rect x="145" y="680" width="500" height="100" rx="50" fill="${b.linear(['#f9ecd0', '#e8cd9b'], 0, 1)}"/>` +
      write(button, 395, 742, { ...words, size: 38, fill: '#7c2220', weight: 700, spacing: 4 })
    : ''
  return picture(
    { width: WIDE, height },
    b.done(
      b.flat(
        `M0 0H${WIDE}V${height}H0z`,
        b.linear([`${ground[0]} 0`, `${ground[0]} ${Math.min(0.9, 1000 / height)}`, `${ground[1]} 1`], 0, 1),
      ) +
        drawHead(scene) +
        write(over, 375, 134, { ...words, size: 28, fill: over_ink, weight: 500, spacing: 6 }) +
        write(title, 375, 340 + size * 0.36, {
          ...words,
          size,
          fill: '#fff8ec',
          weight: 700,
          spacing: size * 0.05,
        }) +
        drawnButton +
        body,
    ),
  )
}
