import type { GoodsPlan } from './plan'

const ageOf = (id: number) => 70 + ((id * 37) % 160)

type Work = Pick<GoodsPlan, 'id' | 'name' | 'brief' | 'object' | 'ground' | 'price' | 'sold' | 'story'> &
  Partial<GoodsPlan>

/** Works of one artist. There are only a few of each. */
const work =
  (author: string, category: GoodsPlan['category'], technique: string) =>
  (plan: Work): GoodsPlan => ({
    merchant: 'chenghuai',
    category,
    stock: 9,
    labels: ['限量'],
    age: ageOf(plan.id),
    ...plan,
    facts: { 作者: author, 技法: technique, 附件: '收藏证书、作者手记', ...plan.facts },
  })

const landscapes = work('沈见山', '挂轴', '水墨设色')
const blossoms = work('许折枝', '版画', '木版套色')
const ceramics = work('顾青', '花器', '手拉坯 高温烧成')
const letters = work('陆一行', '笔墨', '手书、手刻')

/** Works of the gallery's artists, and antiques of another shop. */
export const galleries: GoodsPlan[] = [
  landscapes({
    id: 3011,
    name: '《春水初生》 设色山水立轴',
    brief: '远处一点红是日头，近处的水刚刚化开。',
    object: 'hangingscroll',
    print: 'mountains',
    ground: 'mist',
    price: 1680,
    was: 1880,
    sold: 23,
    story: ['他每年春天只画一条河', '三月画水，四月画树，五月才肯画人。'],
  }),
  landscapes({
    id: 3012,
    name: '《四时》 山水四条屏',
    brief: '同一座山，他隔着四个季节去看。',
    object: 'four-scrolls',
    ground: 'sand',
    price: 3280,
    sold: 8,
    story: ['山没有变，看山的人老了一岁', '四幅可以分开挂，也可以只挂今天的季节。'],
  }),
  landscapes({
    id: 3013,
    name: '《月出》 圆光山水小品',
    brief: '巴掌大的一轮月，照着一面墙。',
    object: 'round-painting',
    print: 'moonrise',
    ground: 'haze',
    price: 460,
    sold: 64,
    story: ['画得很小，为了让人走近', '绢本手绘，榆木框。'],
  }),
  blossoms({
    id: 3014,
    name: '《折梅》 木版套色 限印四十张',
    brief: '梅花开在版上，第七遍才上红。',
    object: 'framed-picture',
    print: 'plum-branch',
    ground: 'dusk',
    price: 880,
    was: 980,
    sold: 31,
    story: ['一枝画了七遍', '每一张的红都深浅不同，她不肯调成一样。'],
  }),
  blossoms({
    id: 3015,
    name: '《荷塘》 木版套色 限印六十张',
    brief: '一阵风过去，荷叶翻出了背面。',
    object: 'framed-picture',
    print: 'lotus',
    ground: 'mist',
    price: 760,
    sold: 47,
    story: ['她在塘边坐了一个夏天', '绿有九种，都是同一块颜料磨出来的。'],
  }),
  blossoms({
    id: 3016,
    name: '《鹤》 桌面小屏风',
    brief: '展开，一只鹤飞过四扇屏。',
    object: 'screen',
    print: 'crane',
    ground: 'linen',
    price: 598,
    sold: 52,
    story: ['书桌上的一点远方', '四扇都是木版印的，可以折成任何角度。'],
  }),
  ceramics({
    id: 3017,
    name: '《雨后》 青釉梅瓶',
    brief: '釉色停在天刚放晴的那一刻。',
    object: 'plum-vase',
    tone: 'celadon',
    ground: 'mist',
    price: 1280,
    sold: 19,
    story: ['一窑只成三只', '她把不满意的都敲碎，铺在院子里。'],
  }),
  ceramics({
    id: 3018,
    name: '《无瑕》 手拉坯月亮罐',
    brief: '两只碗合成的圆，留着合缝的地方。',
    object: 'moon-jar',
    tone: 'porcelain',
    ground: 'dusk',
    price: 1580,
    sold: 12,
    story: ['不圆的才叫月亮罐', '上下两半分别拉坯，干到七分再合上。'],
  }),
  ceramics({
    id: 3019,
    name: '《冰纹》 开片觚形瓶',
    brief: '开片还在长，十年后是另一只瓶子。',
    object: 'beaker-vase',
    tone: 'celadon',
    print: 'crackled',
    ground: 'sand',
    price: 980,
    sold: 26,
    story: ['夜里能听见它开片', '釉面的裂纹会随着年月变深。'],
  }),
  letters({
    id: 3020,
    name: '《禾》 手书斗方',
    brief: '一个字写了一上午，其实只用了一口气。',
    object: 'calligraphy',
    ground: 'linen',
    price: 680,
    sold: 38,
    labels: ['可定制'],
    story: ['也可以换成你的那个字', '在买家留言里写下要写的字，七天写好。'],
    facts: { 工期: '换字款七天' },
  }),
  letters({
    id: 3021,
    name: '《山中信》 手抄诗册',
    brief: '二十首诗，一个冬天抄完。',
    object: 'threadbook',
    tone: 'indigo',
    ground: 'haze',
    price: 268,
    sold: 71,
    story: ['每一本的字都不一样', '毛边纸、线装，最后一页留给你写。'],
  }),
  letters({
    id: 3022,
    name: '《闲章》 自刻寿山石印',
    brief: '盖在画的角上，也盖在给朋友的信上。',
    object: 'seal-stone',
    ground: 'sand',
    price: 420,
    sold: 33,
    labels: ['可定制'],
    story: ['四个字以内', '要刻的字写在买家留言里，刻前先看印稿，可以改两次。'],
  }),
  ...(
    [
      [3031, '老坑端砚', '墨池里还留着上一位主人的墨。', 'inkstone', '笔墨', 2680],
      [3032, '青釉笔山 三峰', '三座山，搁过多少支笔。', 'brush-rest', '笔墨', 1280],
      [3033, '葫芦瓶 黄釉', '口沿有一处老修，不藏着。', 'gourd-vase', '花器', 1980],
      [3034, '鎏金小香炉', '香灰留下的颜色，新的仿不来。', 'censer.brass', '香氛', 2280],
      [3035, '黄铜镇纸一对', '压过信，压过画，也压过窗帘。', 'paperweights', '笔墨', 560],
    ] as const
  ).map(([id, name, brief, object, category, price]): GoodsPlan => ({
    id,
    merchant: 'songshi',
    category,
    name,
    brief,
    object,
    ground: id % 2 ? 'sand' : 'linen',
    price,
    stock: 1,
    labels: ['限量'],
    sold: 0,
    age: ageOf(id),
    story: ['只有这一件', '每一件都由店主看过，瑕疵写在附卡上。'],
    facts: { 品相: '见图，老物件有自然使用痕迹', 附件: '来历卡、锦盒' },
  })),
]
