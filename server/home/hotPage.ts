import type { HotGoods, HotModule } from '../../src/contract/pages'
import { campaign, sized } from '../pictures/addresses'
import { shownPrice, yuan } from '../prices'
import { merchantIds, type MerchantName } from '../seed/merchants'
import { store, type Goods } from '../store'
import { themePage } from './homeModules'

const FRESH = 2
const GIFTS = 3

/** Goods of modules on the hot page, by module id. These modules can also be opened as lists. */
const moduleGoods: Record<number, number[]> = {
  [FRESH]: [1601, 1406, 1104, 1504, 1009, 1107, 1308, 1302, 1611],
  [GIFTS]: [1001, 1702, 1701, 1401, 2111, 2101, 1307, 1204],
}

export const hotModuleGoods = (moduleId: number) => moduleGoods[moduleId] ?? []

function hotGoods(goods: Goods, now: number): HotGoods {
  return {
    id: goods.id,
    name: goods.name,
    image: sized(goods.image, 300, 300),
    price: yuan(shownPrice(goods, now)),
  }
}

const goodsOf = (ids: number[], now: number) => ids.map((id) => hotGoods(store.goods.get(id)!, now))

function shop(id: number, name: MerchantName, now: number): HotModule {
  const { name: title, logo, summary, banner, id: merchant_id } = store.merchants.get(merchantIds[name])!
  const goods = [...store.goods.values()].filter((one) => one.merchantId === merchant_id && one.onSale)
  return {
    id,
    type: 2,
    module_name: title,
    template: {
      img_src: sized(banner, 702, 300),
      merchant_id,
      merchant: { logo, name: title, summary },
      merchant_goods: goods.slice(0, 8).map((one) => hotGoods(one, now)),
    },
  }
}

export function hotPage(signedIn: { today: boolean; days: number }, now: number): HotModule[] {
  const noModule = { module_id: 0, merchant_id: 0, module: null }
  return [
    {
      id: 101,
      type: 0,
      module_name: '顶部banner',
      template: {
        img_src: campaign('今日好物', '馆里的人都在买', 'gift-bag.jade.sand.hills.raised.750x600'),
      },
    },
    {
      id: 102,
      type: 0,
      module_name: '签到提示',
      template: { is_sign: signedIn.today ? 1 : 0, conti_login_num: signedIn.days },
    },
    { id: 103, type: 0, module_name: '抢购模块', template: null },
    {
      id: FRESH,
      type: 1,
      module_name: '园子里的热闹',
      template: {
        goods_template: 1,
        img_src: campaign('园子里的热闹', '大家都带走的小东西', 'magnets.mist.raised.702x420'),
        goods: goodsOf(moduleGoods[FRESH]!, now),
      },
    },
    {
      id: 104,
      type: 3,
      module_name: '特展',
      template: {
        ...noModule,
        type: 1,
        val: themePage(2),
        img: campaign('秋水煎茶', '一百零八件青瓷，到园子里来看', 'amphora.celadon.mist.702x240'),
      },
    },
    shop(105, 'banmu', now),
    {
      id: 107,
      type: 3,
      module_name: '新品',
      template: {
        type: 7,
        val: String(merchantIds.yijian),
        module_id: 0,
        merchant_id: merchantIds.yijian,
        module: { module: 'MERCHANT_NEW_RECOMMEND', name: '一间茶事 · 新品' },
        img: campaign(
          '一间茶事上新',
          '这一季的茶，刚到馆里',
          'two-caddies.jade.cup-of-tea.celadon.sand.702x240',
        ),
      },
    },
    {
      id: GIFTS,
      type: 1,
      module_name: '送给谁都合适',
      template: {
        goods_template: 2,
        img_src: campaign('送给谁都合适', '附手写贺卡，可以代写', 'cards.wine.702x300'),
        goods: goodsOf(moduleGoods[GIFTS]!, now),
      },
    },
    shop(106, 'dengxia', now),
  ]
}
