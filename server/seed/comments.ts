import { sceneIn, seal, stillLife } from '../pictures/addresses'
import type { Ground } from '../pictures/grounds'
import type { Category, Comment, Goods } from '../records'
import { daysAgo } from './time'

type Written = [content: string, answer?: string]

const anything: Written[] = [
  ['包装很用心，拆的时候像在拆礼物。'],
  ['比图片还好看一点，颜色很稳。'],
  ['送给妈妈的，她当天就用上了。', '替我们向阿姨问好。'],
  ['客服很耐心，问了三次都没嫌我烦。'],
  ['发货快，路上两天。盒子角有一点压，东西没事。', '抱歉让您担心了，下次我们多包一层。'],
  ['第二次买了，这次送人。'],
  ['', ''],
]

/** What people write, by category: of the second level where it has words of its own, else of the first. */
const written: Record<string, Written[]> = {
  陶瓷茶器: [
    ['出水很利落，断水干净。釉色比图上还要淡一点，放在窗边像一小片天。包装里还夹了手写的卡片。'],
    ['手感很好，杯口薄，喝茶嘴唇舒服。', '薄口是师傅特意修的，谢谢您发现。'],
    ['釉面有一个小小的针孔，问了说是手作特征，想想也挺可爱。', '每一件都有自己的痣。'],
    ['大小刚好一只手握住。泡岩茶不烫。'],
  ],
  茶与点心: [
    ['第一口就想起外婆家。甜度刚刚好。'],
    ['日期很新鲜，同事分着吃，五分钟就没了。'],
    ['香气正，耐泡，泡到第七泡还有味。', '第五泡最好，您会喝。'],
    ['冷链到的时候还是冰的，放心。'],
  ],
  书画版画: [
    ['挂在书桌对面，抬头就能看见山。装裱很细。'],
    ['印刷的颜色很沉，不浮。纸也厚。'],
    ['带编号和签名，收到第三十七张。'],
  ],
  文房纸品: [
    ['纸很好写，钢笔不洇，毛笔也顺。'],
    ['摊得很平，终于不用压着写了。'],
    ['给自己买的生日礼物，第一页写了今天的天气。'],
  ],
  丝织服饰: [
    ['颜色过渡得很自然，像傍晚的天。摸起来滑滑的。'],
    ['百搭，配大衣配衬衫都行。盒子也很体面。'],
    ['手洗了一次，没有掉色。', '阴干最好，别晒太阳。'],
  ],
  家居灯饰: [
    ['关了大灯只开它，家里安静了下来。'],
    ['味道不冲，很淡，像路过一棵树。'],
    ['安装简单，一个人十分钟。光很暖。'],
  ],
  文创礼物: [
    ['小小一个，做工很细，别在包上被问了三次。'],
    ['孩子抱着睡了。', '这是我们今天最高兴的一条。'],
    ['在园子里没舍得买，回来还是下单了。'],
  ],
  节令礼盒: [
    ['长辈很喜欢，说“这个像样”。'],
    ['六样都好吃，盒子留下来装针线了。'],
    ['代写的卡片字真好看。', '是店里的小林写的，已经转告她了。'],
  ],
  手作体验: [
    ['老师很好，我的杯子歪得很有个性。'],
    ['两个小时一下就过去了，作品二十天后寄到，惊喜。'],
    ['停车不太方便，建议坐地铁。', '东门出地铁走五分钟就到。'],
  ],
  展览门票: [
    ['最后一间屋子坐下来喝了杯茶，舍不得走。'],
    ['工作日上午人少，可以慢慢看。', '周二上午最安静。'],
    ['扫码就进，没有排队。'],
  ],
  礼品卡: [
    ['付完款卡号就在订单里，转给朋友她当晚就用了。'],
    ['不知道送什么的时候，它最省心。'],
    ['分两次用完的，余额很清楚。'],
  ],
}

const people: [name: string, ground: Ground, mobile: string][] = [
  ['苏小满', 'mist', '138****0012'],
  ['阿杏', 'dusk', '139****4471'],
  ['陆见川', 'haze', '136****9020'],
  ['林间小屋', 'pine', '150****3318'],
  ['喝茶的猫', 'sand', '187****6605'],
  ['', 'plum', '135****7786'],
  ['周末不加班', 'linen', '158****2093'],
  ['一只柚子', 'bark', '133****5140'],
]

const grounds = ['linen', 'haze', 'dusk']

/** Each goods gets the words of its kind, more of them the better it sells. */
export function seedComments(goods: Goods[], categories: Category[], now: number): Comment[] {
  let id = 0
  return goods.flatMap((one) => {
    const category = categories.find((row) => row.id === one.categoryId)!
    const parent = categories.find((row) => row.id === category.parentId)!
    const own = written[category.name] ?? written[parent.name]!
    const words = one.shipMethod === 1 ? [...own, ...anything] : own
    const count = Math.min(words.length, Math.ceil(Math.log10(one.sold + 1) * 2.5))
    return words.slice(0, count).map(([content, answer = ''], n) => {
      const [nickname, ground, mobile] = people[(one.id + n) % people.length]!
      const sku = one.skus[n % one.skus.length]!
      const pictures = n % 3 === 0 ? grounds.slice(0, 1 + (one.id % 3)) : []
      return {
        id: ++id,
        goodsId: one.id,
        userId: 0,
        author: { nickname, avatar: seal((nickname || '客').slice(0, 1), ground), mobile },
        at: daysAgo(now, 1 + n * 4 + (one.id % 5)),
        score: content ? 5 - (n % 5 === 4 ? 1 : 0) : 5,
        addon: sku.specs.join(' '),
        content,
        images: pictures.map((other) => stillLife(`${sceneIn(one.image)}.${other}.600x600`)),
        answer,
      }
    })
  })
}
