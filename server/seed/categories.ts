import type { Category } from '../records'

/** First-level categories with their subcategories, each with the scene for its picture. */
const tree = {
  陶瓷茶器: {
    茶壶: 'kyusu.jade.mist',
    茶杯: 'hat-cup.celadon.haze',
    盖碗: 'gaiwan.porcelain.dusk',
    花器: 'branch.clay.linen',
    碗碟: 'rice-bowl.haze',
  },
  茶与点心: {
    茶叶: 'caddy.jade.mist',
    糕点: 'mung-cakes.sand',
    糖与蜜: 'honey-pot.linen',
  },
  书画版画: {
    版画: 'wave-print.linen',
    挂轴: 'hangingscroll.celadon.mist',
    画册: 'books.sand',
  },
  文房纸品: {
    手帐本册: 'threadbook.indigo.haze',
    信笺贺卡: 'stationery.blush.dusk',
    笔墨: 'inkstone.linen',
    书签: 'bookmark.rouge.dusk',
  },
  丝织服饰: {
    长巾: 'scarf.rouge.dusk',
    方巾布艺: 'table-runner.haze',
    衣裳: 'jacket.celadon.mist',
    包袋: 'handbag.sand',
  },
  家居灯饰: {
    灯: 'paperlamp.sand',
    香氛: 'diffuser.lilac.plum',
    软装: 'cushion.ochre.sand',
    收纳: 'basket.mist',
  },
  文创礼物: {
    徽章摆件: 'badge.indigo.haze',
    首饰: 'beads.tea.mist',
    玩具: 'teddy-bear.linen',
    伞与扇: 'fan.rouge.dusk',
  },
  节令礼盒: {
    茶礼: 'giftbox.jade.mist',
    食礼: 'tierbox.rouge.sand',
    伴手礼: 'souvenirs.dusk',
  },
  手作体验: {
    体验课: 'watercolours.linen',
    展览门票: 'tickets.rouge.dusk',
    礼品卡: 'gift-card.jade.mist',
  },
} as const

/** Scenes for the first level. They differ from those of the subcategories. */
const heads: Record<keyof typeof tree, string> = {
  陶瓷茶器: 'amphora.celadon.mist',
  茶与点心: 'teacake.sand',
  书画版画: 'framed-picture.linen',
  文房纸品: 'brushpot.linen',
  丝织服饰: 'purse.rouge.dusk',
  家居灯饰: 'lantern.sand',
  文创礼物: 'rabbit.plum',
  节令礼盒: 'wrapped-gift.blush.dusk',
  手作体验: 'potters-wheel.linen',
}

type Tree = typeof tree
export type CategoryName = { [Top in keyof Tree]: keyof Tree[Top] }[keyof Tree]

export function seedCategories(): Category[] {
  return Object.entries(tree).flatMap(([name, children], top) => {
    const id = top + 1
    const second = Object.entries<string>(children)
    const image = (scene: string) => `/img/goods/${scene}.200x200.svg`
    return [
      { id, parentId: 0, name, image: image(heads[name as keyof Tree]) },
      ...second.map(([child, scene], n) => ({
        id: id * 100 + n + 1,
        parentId: id,
        name: child,
        image: image(scene),
      })),
    ]
  })
}
