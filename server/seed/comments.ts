import { seal, stillLife, thingsIn } from '../pictures/addresses'
import type { Category, Comment, Goods } from '../records'
import type { CategoryName } from './categories'
import { inUse, unpacked } from './goods/inUse'
import { evaluations, type Evaluation } from './reviews'
import { daysAgo } from '../time'

/** Names and portraits of the buyers. */
const buyers: [name: string, portrait?: string][] = [
  ['苏小满', 'woman-with-bun.mist'],
  ['阿杏', 'girl-with-fringe.dusk'],
  ['老陆', 'young-man.haze'],
  ['开心就好', 'tea-hills'],
  ['喝茶的猫', 'cat.near.sand'],
  [''],
  ['周末不加班', 'man-with-glasses.linen'],
  ['一只柚子', 'tangerine.near.mist'],
  ['沈阿姨', 'grandmother.plum'],
  ['南风'],
  ['程程妈', 'woman-with-long-hair.sand'],
  ['老顾', 'man-with-beard.mist'],
  ['七月半糖', 'girl-with-braids.sand'],
  ['慢半拍'],
  ['一生平安', 'rainy-lake'],
  ['Lily', 'woman-with-curls.haze'],
  ['爱笑的老周', 'grandfather.linen'],
  ['兔子先生', 'rabbit.near.plum'],
  ['小王同学'],
  ['去海边', 'woman-with-hat.mist'],
  ['阿宽', 'boy-with-cap.sand'],
  ['平淡是真', 'room-rain'],
  ['青青子衿'],
]

/** Pictures for a class and an exhibition, which a buyer cannot photograph at home. */
const visits: Record<number, string[]> = {
  1801: ['clay-hands', 'cup.clay.shelf', 'potters-wheel.near.kitchen'],
  1803: ['amphora.celadon.vase.celadon.shelf', 'hat-cup-of-tea.celadon.garden'],
}

/** Pictures by a buyer, such as the item in use, in its box and from close up. */
function picturesOf(goods: Goods, category: CategoryName, things: string, n: number, count: number) {
  const shots = visits[goods.id] ?? [
    inUse(things, category, n),
    unpacked(things, goods.id + n),
    `${inUse(things, category, n + 2)}.near`,
  ]
  return shots.slice(0, count).map((scene) => stillLife(`${scene}.600x600`))
}

export function authorOf(n: number): Comment['author'] {
  const [nickname, portrait] = buyers[n % buyers.length]!
  return {
    nickname,
    avatar: portrait ? stillLife(`${portrait}.200x200`) : seal((nickname || '客').slice(0, 1), 'mist'),
    mobile: `1${35 + (n % 5)}****${1000 + ((n * 379) % 9000)}`,
  }
}

const WITHOUT_TEXT: Evaluation = [5, '']
const POPULAR = 3000

export function seedComments(goods: Goods[], categories: Category[], now: number): Comment[] {
  let id = 0
  return goods.flatMap((one) => {
    const category = categories.find((row) => row.id === one.categoryId)!.name as CategoryName
    const written = evaluations[one.id] ?? []
    const all = one.sold > POPULAR ? [...written, WITHOUT_TEXT] : written
    return all.map(([score, content, pictures = 0, answer = ''], n) => {
      const who = one.id * 5 + n * 7
      const named = one.skus.find(({ specs }) => specs.some((value) => content.includes(value)))
      const sku = named ?? one.skus[(n * 3) % one.skus.length]!
      return {
        id: ++id,
        goodsId: one.id,
        userId: 0,
        author: authorOf(who),
        at: daysAgo(now, 1 + n * 5.3 + (one.id % 7) * 0.6),
        score,
        addon: sku.specs.join(' '),
        content,
        images: picturesOf(one, category, thingsIn(sku.image), n, pictures),
        answer,
      }
    })
  })
}
