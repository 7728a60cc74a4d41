import { stillLife } from '../pictures/addresses'
import type { Article } from '../records'
import { daysAgo } from '../time'

export const articleTypes = [
  { id: 1, type_name: '匠人' },
  { id: 2, type_name: '茶事' },
  { id: 3, type_name: '节气' },
  { id: 4, type_name: '园子里' },
]

interface Plan {
  typeId: number
  title: string
  brief: string
  author: string
  scene: string
  /** Paragraphs. Those that begin with "#" are headings, with "!" pictures, with "?" codes to scan. */
  text: string[]
  days: number
  views: number
}

const plans: Plan[] = [
  {
    typeId: 1,
    title: '一把壶的三十六道工序',
    brief: '从一块泥到一把能出水的壶，要经过多少双手？我们在龙泉待了九天。',
    author: '澜禾汇编辑部',
    scene: 'clay-hands',
    days: 2,
    views: 12860,
    text: [
      '窑口在半山腰，上去要走二十分钟。周师傅每天走四趟，早晚各两趟，说这样泥才认得他。',
      '# 泥要睡觉',
      '挖来的泥先晒，再泡，再踩，然后盖上湿布放三个月。“它累了，”周师傅说，“让它睡。”',
      '!ash-pot.cup.tea.linen.arch',
      '# 壶嘴是最后装上的',
      '拉坯只要七分钟，装一只壶嘴要半小时。装高了水流不出来，装低了茶会自己跑。',
      '开窑那天下了雨。一百零六把壶，留下七十一把。剩下的敲碎了铺路，所以上山的路会响。',
      '第十二窑已经装好，<a href="/pages/shangpin/shangpin_details?id=1012">先看一眼落灰的壶</a>。',
    ],
  },
  {
    typeId: 1,
    title: '竹篾削到两毫米',
    brief: '做灯笼的人说，竹子有正反面，人也有，都要顺着来。',
    author: '澜禾汇编辑部',
    scene: 'lantern.bark.glow',
    days: 9,
    views: 6420,
    text: [
      '自贡的冬天不亮，所以这里的人会做灯。',
      '一根慈竹剖成二十四条，每条刮到两毫米。刮的时候不看，只听声音，声音变脆了就停。',
      '!paperlamp.night.glow',
      '# 糊纸要快',
      '米浆凉了就不粘。师傅的手指比纸还白，糊完一盏，先放一边，等它自己绷紧。',
      '绷紧时“嘭”的一声，很轻。那一声之后，它就是灯笼了。',
    ],
  },
  {
    typeId: 1,
    title: '给染缸盖被子的人',
    brief: '蓝靛是活的，要喂米酒，冷了会生气。',
    author: '顾一禾',
    scene: 'dye-yard',
    days: 16,
    views: 5178,
    text: [
      '杨阿姨有十二口缸，每一口都有名字。最老的那口叫“外婆”，养了二十多年。',
      '布提起来是黄的，见了风变绿，再过一会儿才蓝。她说这叫“醒”。',
      '!thread.indigo.linen.moon',
      '冬天她给缸盖棉被。夜里起来摸一摸缸壁，像摸孩子的额头。',
    ],
  },
  {
    typeId: 2,
    title: '岩茶的第五泡',
    brief: '前四泡是茶在说话，第五泡开始，是你在说话。',
    author: '一间茶事',
    scene: 'tea-master',
    days: 4,
    views: 9033,
    text: [
      '沸水，快出汤，这两条就够了。其余的，交给第五泡。',
      '# 为什么是第五泡',
      '前面的火味退了，底下的花香和矿石味才出来。它们比较害羞。',
      '!caddy.clay.gaiwan.porcelain.sand.moon',
      '如果你只有一个人，用小一点的盖碗；如果有两个人，也用小一点的盖碗。',
    ],
  },
  {
    typeId: 2,
    title: '一张茶席需要几样东西',
    brief: '一块布，一枝花，一把壶，两只杯。还可以更少。',
    author: '顾一禾',
    scene: 'branch.clay.linen',
    days: 12,
    views: 7450,
    text: [
      '先铺布。布是茶席的地，颜色比壶深一点，壶就浮起来了。',
      '再放壶，放在右手够得着的地方。杯子离客人近，离自己远。',
      '!teapot.celadon.cup-of-tea.celadon.teatable',
      '最后放花。只放一枝，放在不会碰倒的地方。',
      '如果东西太多，就收起一样。收到不能再收，茶席就好了。',
    ],
  },
  {
    typeId: 3,
    title: '月亮掰一半给你',
    brief: '六种月饼，六个城市，和一张寄不出去的礼单。',
    author: '小集食味',
    scene: 'moon-cake.cup-of-tea.sand.moon',
    days: 95,
    views: 15210,
    text: [
      '广式要软，苏式要酥，京式要厚实。可是没有人因为口味吵过架，大家都只爱自己小时候吃的那种。',
      '!tierbox.rouge.navy.moon',
      '今年我们收到一张礼单，写了六个城市，每个城市一盒。最后一行写着：“剩下一盒，放在桌上就好。”',
      '我们把那一盒切成了八块。',
    ],
  },
  {
    typeId: 3,
    title: '冬天要做的十件小事',
    brief: '晒被子，煮老白茶，给远方的人写一张卡。',
    author: '澜禾汇编辑部',
    scene: 'candlejar.blush.dusk.moon',
    days: 20,
    views: 11046,
    text: [
      '一、把厚被子晒到发烫。二、煮一壶老白茶，撬茶的时候别撬到手。',
      '三、点一支蜡梅味的蜡烛，只点一刻钟。四、织一条围巾，织到哪里算哪里。',
      '!yarn.blush.linen.window',
      '五、写一张卡片，寄给很久没见的人。六到十，留给你自己写。',
    ],
  },
  {
    typeId: 4,
    title: '秋水煎茶：一百零八件青瓷到园子里来',
    brief: '最后一间屋子可以坐下喝茶，用的是今年的新杯子。',
    author: '澜园文化馆',
    scene: 'amphora.celadon.vase.celadon.pine',
    days: 1,
    views: 20412,
    text: [
      '展览从一块瓷片开始。它是在河滩上捡到的，釉面还亮着。',
      '# 三间屋子',
      '第一间看泥，第二间看火，第三间看水。水在杯子里，你可以喝掉它。',
      '!hat-cup-of-tea.celadon.pine.moon',
      '周一闭馆。雨天人少，廊下有凳子。',
    ],
  },
  {
    typeId: 4,
    title: '园子里的猫叫什么名字',
    brief: '它有三个名字，谁喂它，就听谁的。',
    author: '顾一禾',
    scene: 'cat.linen.window',
    days: 28,
    views: 33870,
    text: [
      '门卫叫它“馆长”，小铺叫它“店长”，教室的孩子们叫它“老师”。',
      '它每天十点到岗，在东门的石阶上坐到太阳移开，然后去二层看展。',
      '!cat.sill',
      '请不要抱它。它在上班。',
    ],
  },
  {
    typeId: 4,
    title: '桥头面馆，扫码坐下就点',
    brief: '先吃后付。加面，加蛋，都用同一张桌子的码。',
    author: '澜禾汇编辑部',
    scene: 'noodles.chopsticks.sand',
    days: 5,
    views: 8240,
    text: [
      '面馆在桥头，十二张桌子。每张桌上立着一张卡片，坐下扫一扫，菜单就打开了。',
      '?noodle-table',
      '人还没到，也可以<a href="/pages/food/dish_home?s_id=203&amp;row_no=A3">先看看 A3 桌的菜单</a>。',
      '# 手机里的码怎么扫',
      '长按卡片，把它存进相册；再打开首页右上角的“扫一扫”，从相册里选它。',
    ],
  },
  {
    typeId: 4,
    title: '饭送到亭子里',
    brief: '几家馆子的饭，一起送到东门的亭子。',
    author: '澜园文化馆',
    scene: 'pavilion.mist',
    days: 8,
    views: 5310,
    text: [
      '东门边有座亭子，中午风大，适合吃饭。三家馆子会把饭一起送来，放在写着名字的格子里。',
      '?pavilion-meals',
      '扫一扫卡片，或者<a href="/pages/food/dish_fixed_set?fpid=1">从这里点</a>，到亭子里拿就好。',
      '吃完把碗盖好，放回格子。猫会来检查。',
    ],
  },
  {
    typeId: 4,
    title: '怎么找到我们，买了不合适怎么办',
    brief: '说话的地方有两个，后悔的日子有七天。',
    author: '澜禾汇编辑部',
    scene: 'stationery.blush.dusk',
    days: 15,
    views: 4120,
    text: [
      '# 想和人说话',
      '<a href="/pages/msg/msg">人工客服</a>早上九点到晚上六点都在。下班以后，可以<a href="/pages/msg/news">给平台留言</a>。',
      '!stationery.blush.wax-seal.dusk',
      '# 买了不合适',
      '收到后七天内，东西完好就可以退换。刻了名字的、拆开的点心不行，其余都写在<a href="/pages/login/gouwubaozhang">购物保障</a>里。',
    ],
  },
]

const paragraph = (text: string) => {
  if (text.startsWith('#')) return `<h2>${text.slice(1).trim()}</h2>`
  if (text.startsWith('!')) return `<p><img src="${stillLife(`${text.slice(1)}.702x504`)}"></p>`
  if (text.startsWith('?')) return `<p><img src="/img/code/${text.slice(1)}.svg"></p>`
  return `<p>${text}</p>`
}

export function seedArticles(now: number): Article[] {
  return plans.map(({ scene, text, days, ...plan }, n) => ({
    ...plan,
    id: n + 1,
    cover: stillLife(`${scene}.702x360`),
    content: text.map(paragraph).join(''),
    at: daysAgo(now, days),
    likes: Math.round(plan.views / 23),
    collections: Math.round(plan.views / 61),
  }))
}
