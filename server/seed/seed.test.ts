import { expect, test } from 'vitest'
import { routes } from '@/config/routes'
import { STYLE_NAMES } from '@/domain/feed/modules'
import { Shopper } from '../buying/fixture'
import { freightOf } from '../buying/freight'
import { draw } from '../pictures'
import { openTeams } from '../shop/teams'
import { store, type Goods } from '../store'
import { blockPages } from './blockPages'
import { labelId, type LabelName } from './labels'
import { places } from './places'
import { policies } from './policies'

/** Every text in a record. Lists that are joined by commas are split. */
function texts(value: unknown): string[] {
  if (typeof value === 'string') return value.split(',')
  return value && typeof value === 'object' ? [...Object.values(value)].flatMap(texts) : []
}

/** Replies and records whose pictures and links are checked. */
async function shown() {
  const guest = new Shopper(null)
  const ask = guest.request.bind(guest)
  const positions = [
    'tpl_index_float',
    'tpl1_class_banner1',
    'tpl_seckill_banner',
    'tpl_gift_goods_page',
    'tpl_coupon_center_banner',
    'tpl_coupon_center_alert',
    'tpl_group_buy',
    'tpl_helping_activities_banner',
    'tpl_helping_activities_detail_banner',
  ]
  const shops = [...store.merchants.values()]
    .filter((one) => !one.isRestaurant && !one.isHotel)
    .map(({ id }) => id)
  return [
    await ask('user.getsetting', {}),
    await ask('v4homepage.index', {}),
    await ask('v3homepage.index', { tab_id: 0 }),
    await ask('v2homepage.index', { tab_id: 1 }),
    await ask('pages.hotpage', {}),
    await ask('categories.getallcat', {}),
    await ask('goods.getsearchrecommendkeys', {}),
    await ask('merchant.list', { page: 1, limit: 50 }),
    ...(await Promise.all(positions.map((code) => ask('advert.getAdvertList', { code })))),
    ...(await Promise.all(
      places.map(({ id }) => ask('advert.getAdvertList', { code: 'tpl_activity_alert', hot_cat_id: id })),
    )),
    ...(await Promise.all(
      [1, 2, 3, 4, 5, 6].map((theme_id) =>
        ask('advert.getAdvertList', { code: 'tpl_theme_activities', theme_id }),
      ),
    )),
    ...(await Promise.all(blockPages.map(({ id }) => ask('sharepage.index', { id: String(id) })))),
    ...(await Promise.all(['1', '2', '3'].map((id) => ask('redpacket.acts', { id })))),
    ...(await Promise.all([1, 2, 3, 4].map((page_id) => ask('v2themepage.index', { page_id })))),
    ...(await Promise.all(
      shops.flatMap((merchant_id) => [
        ask('v2merdeco.index', { merchant_id }),
        ask('v2merdeco.cate_ad', { merchant_id }),
        ask('v2merdeco.theme', { id: `${merchant_id}1` }),
      ]),
    )),
    ...(await Promise.all(
      [...store.restaurants.keys()].map((id) =>
        ask('v2foods.index', { where: JSON.stringify({ merchant_id: id }) }),
      ),
    )),
    [...store.dishes.values()],
    [...store.mealPoints.values()],
    [...store.goods.values()],
    [...store.articles.values()],
    store.comments,
    store.notices,
    policies,
  ]
}

test('all pictures exist, and all links open a page', async () => {
  const all = [...new Set(texts(await shown()))]
  const pictures = all.flatMap((text) => text.match(/\/img\/[^"]+?\.svg/g) ?? [])
  expect(pictures.length).toBeGreaterThan(100)
  expect(pictures.filter((address) => !draw(decodeURIComponent(address.slice('/img/'.length))))).toEqual([])

  const written = all.flatMap((text) => [...text.matchAll(/href="([^"]*)"/g)].map(([, link]) => link!))
  const links = [...all.filter((text) => /^\/(pages|topic|b2b)/.test(text)), ...written]
  expect(links.length).toBeGreaterThan(20)
  expect(links.filter((link) => !routes.some((route) => link.split('?')[0] === `/${route}`))).toEqual([])
  const goods = links.flatMap((link) => /shangpin_details\?id=(\d+)/.exec(link)?.[1] ?? [])
  expect(goods.filter((id) => !store.goods.get(Number(id))?.onSale)).toEqual([])
})

test('the home page has every kind of module, and its waterfall contains all goods on sale', async () => {
  const guest = new Shopper(null)
  const { template } = (await guest.request('v4homepage.index', {})).data
  expect(new Set(template.map(({ style }) => String(style)))).toEqual(new Set(Object.keys(STYLE_NAMES)))
  const endless = template.find((module) => module.style === 19)!
  const ids = endless.items.map((item) => (item as { goods_id: number }).goods_id)
  for (let page = 2, more = true; more; page++) {
    const fields = { page, limit: 20, template_id: endless.id }
    const { data } = await guest.request('v4homepage.get_tab_goods', fields)
    ids.push(...data.filter(({ content_type }) => content_type === 3).map(({ goods_id }) => goods_id))
    more = data.length > 0
  }
  const onSale = [...store.goods.values()].filter((goods) => goods.onSale)
  expect(onSale.filter(({ id }) => !ids.includes(id))).toEqual([])
})

test('all offers can be bought: add-ons have a SKU, goods for collection a store, and gifts are no presales', () => {
  const offers = [...store.markups.values()].flatMap((markup) => markup.offers)
  expect(offers.filter(({ skuId }) => !store.skus.has(skuId))).toEqual([])
  const collected = [...store.goods.values()].filter(({ shipMethod }) => shipMethod === 3 || shipMethod === 4)
  expect(collected.filter(({ storeIds }) => !storeIds.length)).toEqual([])
  expect([...store.goods.values()].filter(({ canGift, presale }) => canGift && presale)).toEqual([])
})

test('no flash sale is sold out before it begins', () => {
  // The first one of a day begins at midnight.
  const later = [...store.goods.values()].filter(({ seckillBatch }) => seckillBatch)
  expect(later.length).toBeGreaterThan(0)
  expect(later.filter(({ skus }) => skus.every(({ kill }) => !kill!.stock)).map(({ id }) => id)).toEqual([])
})

const SHANGHAI = 310104

test.each<[LabelName, (goods: Goods) => boolean]>([
  [
    '包邮',
    ({ merchantId, skus }) =>
      skus.every(({ price, activityPrice }) => !freightOf(merchantId, SHANGHAI, activityPrice || price)),
  ],
  ['到店取', ({ form, storeIds }) => form === 1 && storeIds.length > 0],
  ['到店用', ({ form, storeIds }) => form === 2 && storeIds.length > 0],
])('the label %s is true', (name, isTrue) => {
  const labelled = [...store.goods.values()].filter(({ labelIds }) => labelIds.includes(labelId(name)))
  expect(labelled.length).toBeGreaterThan(0)
  expect(labelled.filter((goods) => !isTrue(goods)).map(({ id }) => id)).toEqual([])
})

test('tickets and classes are used at the place in their description', () => {
  const placeOf = ({ intro }: Goods) => /<th>地点<\/th><td>澜园(.+?)(.层)?<\/td>/.exec(intro)?.[1] ?? ''
  const withPlace = [...store.goods.values()].filter(placeOf)
  expect(withPlace.length).toBeGreaterThan(0)
  const isThere = (goods: Goods) => {
    const [only, ...others] = goods.storeIds.map((id) => store.stores.get(id)!)
    return only!.name.includes(placeOf(goods)) && !others.length
  }
  expect(withPlace.filter((goods) => !isThere(goods)).map(({ id }) => id)).toEqual([])
})

test('after a year there are as many offers as today, and expired coupons can be claimed again', async () => {
  const shopper = new Shopper(2)
  async function offers() {
    const { data: coupons = [] } = await shopper.request('v2coupon.couponlist', {})
    for (const { id } of coupons) await shopper.request('v2coupon.getcoupon', { coupon_id: id })
    return {
      claimed: coupons.filter((one) => one.get_status).map(({ id }) => id),
      packs: (await shopper.request('paycoupons.index', {})).data,
      teams: [...store.goods.values()].filter((goods) => openTeams(goods, shopper.now).length).length,
    }
  }
  const today = await offers()
  expect(today.claimed.length).toBeGreaterThan(9)
  shopper.now += 365 * 86400
  expect(await offers()).toEqual(today)
})
