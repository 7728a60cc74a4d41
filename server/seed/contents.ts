import type { Content, Topic } from '../contents/records'
import { cardPicture } from '../contents/pictures'
import { stillLife } from '../pictures/addresses'
import { films, type FilmName } from './films'
import { merchantIds, type MerchantName } from './merchants'
import { stories, topics as gathered } from './stories'
import { daysAgo } from '../time'

/** A film or an image post in short form. A film has pictures of its own. */
interface Plan {
  title: string
  text: string
  topics: number[]
  goods?: number[]
  likes: number
  film?: FilmName
  /** Pictures of an image post. The first one is its cover. */
  scenes?: string[]
}

const fields: [id: number, name: string, below: number[], scene: string, text: string][] = [
  [11, '手艺', [1, 4, 5], 'clay-hands', '看一双手怎么把东西做出来'],
  [12, '出门', [2, 6], 'moon-gate', '园子、山里和下一个周末'],
  [13, '过日子', [3, 7, 8], 'room-dusk', '家里的小事'],
]
const further: [id: number, name: string, scene: string, text: string][] = [
  [4, '柴烧', 'kiln', '火、灰和一点运气'],
  [5, '学一门手艺', 'young-potter', '从扫地开始'],
  [6, '看得见的中国色', 'rainy-lake', '天青、月白、鸦青，都在路上'],
  [7, '一个人的小家', 'room-moon', '六十平也可以很好'],
  [8, '好好吃饭', 'qingtuan.mist', '四时有味'],
]

export function seedTopics(): Topic[] {
  const picture = (scene: string) => stillLife(`${scene}.400x400`)
  const parentOf = (id: number) => fields.find(([, , below]) => below.includes(id))?.[0] ?? 0
  return [
    ...fields.map(([id, name, , scene, text]) => ({ id, name, parentId: 0, image: picture(scene), text })),
    ...gathered.map(({ id, name, scene }) => ({
      id,
      name,
      parentId: parentOf(id),
      image: picture(scene),
      text: '大家都在这里说',
    })),
    ...further.map(([id, name, scene, text]) => ({
      id,
      name,
      parentId: parentOf(id),
      image: picture(scene),
      text,
    })),
  ]
}

/** Further fields for the content of shops in `stories`, by id. */
const shopContent: Record<number, Pick<Plan, 'text' | 'goods' | 'film' | 'scenes'>> = {
  1: {
    film: 'potter',
    text: '从揉泥到出窑，一把壶要走三十六道。我们拍下了其中四道，剩下的三十二道，都在师傅的手上。',
    goods: [1001, 1004],
  },
  2: { film: 'dye', text: '半天时间，染一块布带走。记得穿旧衣服来。', goods: [2526, 1404] },
  3: {
    text: '线装本的第一页总舍不得写。\n\n师傅说，写坏了也是你的。',
    goods: [1301],
    scenes: ['threadbook.indigo.bark', 'brushpot.clay.threadbook.indigo.haze', 'inkstone.ink.sand'],
  },
  4: {
    film: 'lantern',
    text: '竹骨二十四根，皮纸一层，浆糊要稠。老师傅糊了半辈子，还是会数错。',
    goods: [1501, 2103],
  },
  5: {
    text: '等一泡岩茶，要先等雨停，再等炭火退。\n\n急的人喝不到。',
    goods: [1101],
    scenes: ['tea-hills', 'tea-master', 'caddy.clay.linen'],
  },
  6: {
    text: '外婆的梳子用了五十年，断了三根齿。照着样子，给她做了一把新的。',
    scenes: ['comb.ochre.wine', 'wrapped-gift.ochre.sand', 'trunk.walnut.linen'],
  },
  7: {
    film: 'kiln',
    text: '开窑那天下了雨，大家都没走。釉面上多了一点灰蓝，后来再也没有烧出来过。',
    goods: [1012, 1002],
  },
  8: {
    text: '春天一枝桃，夏天一片荷，秋天随手捡，冬天等梅花。',
    goods: [1006],
    scenes: ['branch.porcelain.navy', 'vase.celadon.sand', 'gourd-vase.celadon.linen', 'moon-jar.haze'],
  },
}

/** Further films of shops, the latest first. */
const filmsOfShops: (Plan & { id: number; by: MerchantName; isPinned?: true })[] = [
  {
    id: 101,
    by: 'tingshan',
    film: 'glaze',
    title: '雨过天青，是等出来的',
    text: '同一缸釉，晴天和雨天烧出来是两种青。',
    topics: [6, 4],
    goods: [1006, 1003],
    likes: 5430,
    isPinned: true,
  },
  {
    id: 102,
    by: 'tingshan',
    film: 'wares',
    title: '这一窑，留下了这些',
    text: '出窑三十一件，上架九件。',
    topics: [4],
    goods: [2201, 1002],
    likes: 1874,
  },
  {
    id: 103,
    by: 'yijian',
    film: 'steep',
    title: '一个人的下午茶，七克刚刚好',
    text: '水开以后，数到十再冲。',
    topics: [8],
    goods: [1101, 1103],
    likes: 2660,
  },
  {
    id: 104,
    by: 'banmu',
    film: 'silk',
    title: '把晚霞披在身上',
    text: '九道渐染，每一条都不一样。',
    topics: [1, 3],
    goods: [1401],
    likes: 3912,
  },
]

/** Content of users by user id, the latest first. */
const userContent: Record<number, Plan[]> = {
  31: [
    {
      film: 'kiln',
      title: '守了三天三夜，今晚开窑',
      text: '松柴烧到一千三百度，釉水自己会走。这一窑四十六件，成几件，天亮就知道。',
      topics: [4, 1, 5],
      goods: [1001, 1002],
      likes: 12318,
    },
    {
      film: 'master',
      title: '师父说，先扫一年地',
      text: '第九年了，地还是我扫。',
      topics: [5],
      likes: 8632,
    },
    {
      film: 'lake',
      title: '雨天不开工，坐船去对岸买松柴',
      text: '',
      topics: [6, 2],
      goods: [2510],
      likes: 3408,
    },
    {
      scenes: ['gaiwan.porcelain.haze.moon', 'gaiwan.porcelain.cup.porcelain.mist', 'cup.porcelain.dusk'],
      title: '白瓷盖碗，藏着一点蓝',
      text: '对着光看，碗底有一圈很淡的蓝。\n\n不是画上去的，是釉积在那里。',
      topics: [4],
      goods: [1003],
      likes: 486,
    },
    {
      scenes: ['vase.celadon.branch.blush.dusk.arch', 'amphora.celadon.sand'],
      title: '插一枝就够了',
      text: '花多了，瓶子会委屈。',
      topics: [3],
      goods: [1006, 1007],
      likes: 957,
    },
  ],
  32: [
    {
      film: 'gate',
      title: '从月洞门看出去，每个季节都不一样',
      text: '上午九点，光刚好落在门框上。站五分钟，值得。',
      topics: [2, 6],
      likes: 6120,
    },
    {
      film: 'snow',
      title: '园子下雪了，整座城都安静',
      text: '闭园前最后一个走的人。',
      topics: [2],
      goods: [2322],
      likes: 15870,
    },
    {
      scenes: ['moon-gate', 'rainy-lake', 'lotus-root.mist', 'window-journal.indigo.haze'],
      title: '徽州的墙，会自己长出画来',
      text: '雨停以后去的，巷子里只有一个卖糖藕的阿婆。墙是白的，竹影是灰的，门洞后面忽然绿得很厉害。站了一刻钟，没舍得走过去。\n\n第二张是渡口，等船的时候拍的。',
      topics: [6, 2],
      goods: [1501, 1310],
      likes: 12345,
    },
  ],
  33: [
    {
      film: 'dye',
      title: '蓝染的第七次下缸，颜色才稳',
      text: '前六次都偏浅，别急着收。',
      topics: [5, 1],
      goods: [1408, 1405],
      likes: 4021,
    },
    {
      scenes: ['table-runner.indigo.haze', 'apron.indigo.linen', 'cushion.indigo.moonrise.mist'],
      title: '同一缸蓝，三种布',
      text: '棉最深，麻最松，丝最亮。',
      topics: [1],
      goods: [2132],
      likes: 733,
    },
  ],
  34: [
    {
      film: 'tea',
      title: '谷雨前三天，山里只有鸟叫和炒锅声',
      text: '一年里最忙的就是这三天，觉都顾不上睡。',
      topics: [1, 2],
      goods: [1102, 2301],
      likes: 9246,
    },
    {
      scenes: ['teacake.clay.sand', 'glass-pot.linen', 'tea-hills'],
      title: '老白茶怎么撬才不碎',
      text: '茶针从侧面进去，别急着用力。\n\n碎了也没事，碎的煮着喝。',
      topics: [8],
      goods: [1103],
      likes: 1530,
    },
  ],
  35: [
    {
      film: 'home',
      title: '下雨天的六十平，先开一盏灯',
      text: '搬进来第三年，终于不想再添东西了。',
      topics: [7],
      goods: [2102, 1506],
      likes: 7719,
    },
    {
      film: 'sweets',
      title: '艾草两把，做一笼青团',
      text: '揉三百下，手酸就对了。',
      topics: [8, 3],
      goods: [1106, 2311],
      likes: 5284,
    },
    {
      film: 'feast',
      title: '十三秒，备好一个年',
      text: '春联、灯笼、食盒、年货篮。还差你。',
      topics: [3, 8],
      goods: [2505, 2319],
      likes: 20480,
    },
    {
      scenes: ['room-dusk', 'wall-clock.haze', 'blanket.checked.dusk', 'potted-plant.jade.mist'],
      title: '一张毯子换一个季节',
      text: '换季不用换家具。',
      topics: [7],
      goods: [3299],
      likes: 2207,
    },
  ],
  1: [
    {
      scenes: ['teapot.celadon.cup.celadon.mist.teatable', 'cup-of-tea.celadon.sill'],
      title: '新茶壶的第一个早上',
      text: '开壶用了昨天的茶渣，今天正式上岗。',
      topics: [8],
      likes: 128,
    },
    {
      film: 'lantern',
      title: '陪孩子糊了一盏灯笼',
      text: '歪了一点，亮起来就看不出了。',
      topics: [3],
      likes: 316,
    },
  ],
}

/** Covers do not all have the same height. */
const card = (scene: string, n: number) => cardPicture(scene, [1000, 800, 940, 750][n % 4])

export function seedContents(now: number): Content[] {
  const common = { pictures: [], film: '', status: 2, isOnShelf: true } as const
  const made = (plan: Plan, id: number, at: number): Omit<Content, 'userId'> => {
    const scenes = plan.scenes ?? [films[plan.film!].shots[0]!.scene]
    return {
      ...common,
      id,
      kind: plan.film ? 1 : 2,
      title: plan.title,
      text: plan.text,
      cover: card(scenes[0]!, id),
      pictures: plan.film ? [] : scenes.map((scene) => card(scene, id)),
      film: plan.film ? `/films/${plan.film}.wav` : '',
      topicIds: plan.topics,
      goods: (plan.goods ?? []).map((goodsId) => ({ id: goodsId, type: 2 })),
      at,
      views: plan.likes * 11 + id * 7,
      likes: plan.likes,
      collections: Math.round(plan.likes / 3.2),
    }
  }
  const people = Object.entries(userContent).flatMap(([userId, plans]) =>
    plans.map((plan, n) => ({
      ...made(plan, Number(userId) * 10 + n, daysAgo(now, n * 3.3 + Number(userId) / 50)),
      userId: Number(userId),
    })),
  )
  const shops = stories.map(({ id, title, topicId, likes, by }) => ({
    ...made({ ...shopContent[id]!, title, topics: [topicId], likes }, id, daysAgo(now, id * 2 + 1)),
    userId: 0,
    merchantId: merchantIds[by],
  }))
  const further = filmsOfShops.map(({ id, by, isPinned, ...plan }, n) => ({
    ...made(plan, id, daysAgo(now, 0.6 + n * 1.7)),
    userId: 0,
    merchantId: merchantIds[by],
    isPinned,
  }))
  return [...people, ...shops, ...further]
}
