import type { ShopBlock, ShopLink } from '../../src/contract/v2merdeco'
import { refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { sized } from '../pictures/addresses'
import { shownPrice, yuan } from '../prices'
import { merchantIds, type MerchantName } from '../seed/merchants'
import { decorations, pictureFor, type Block, type ShopPicture } from '../seed/shops/decorations'
import { store, type Goods, type Merchant } from '../store'
import { feedGoods, goodsRow, listPrice } from './goodsRecords'
import { findGoods, goodsOnSale, isInShopCategory, sortGoods } from './goodsSearch'

const MAX_RECOMMENDED = 12

function merchantOf(id: unknown) {
  const merchant = store.merchants.get(Number(id))
  // A restaurant has a menu and a hotel has rooms, but neither has a shop page.
  return merchant && !merchant.isRestaurant && !merchant.isHotel ? merchant : refuse('店铺不存在')
}
const goodsOf = ({ id }: Merchant) => goodsOnSale().filter(({ merchantId }) => merchantId === id)

const decorationOf = ({ id }: Merchant) =>
  decorations[(Object.keys(merchantIds) as MerchantName[]).find((name) => merchantIds[name] === id)!]

const themeId = ({ id }: Merchant) => id * 10 + 1
function themeOf(id: unknown) {
  const merchant = merchantOf(Math.floor(Number(id) / 10))
  if (themeId(merchant) !== Number(id)) refuse('活动已结束')
  return { merchant, ...decorationOf(merchant).theme }
}

function linkOf(merchant: Merchant, { to }: ShopPicture): Omit<ShopLink, 'img'> {
  if (to === undefined) return { href_type: 0 }
  if (to === 'theme') return { href_type: 3, target_id: themeId(merchant) }
  if (typeof to === 'number') return { href_type: 1, target: to }
  if (typeof to === 'string') return { href_type: 4, link: to }
  const { id, name } = merchant.categories.find((one) => one.name === to.category)!
  return { href_type: 2, target_id: id, target_info: { name } }
}

function themeBanner(merchant: Merchant): ShopPicture {
  const { name, note, scene = '' } = decorationOf(merchant).theme
  return { words: [name, note], scene, to: 'theme' }
}

const STRIP = '694x240'
const HALF = '340x254'
const sizes: Record<number, (n: number) => string> = {
  1: () => STRIP,
  2: () => HALF,
  3: () => '694x694',
  4: () => '246x246',
  5: (n) => (n ? HALF : STRIP),
}

function blockRecord(merchant: Merchant, block: Block, now: number): ShopBlock {
  const { title, type } = block
  if ('pictures' in block)
    return {
      title,
      type: block.type,
      data: block.pictures
        .map((picture) => (picture === 'theme' ? themeBanner(merchant) : picture))
        .map((picture, n) => ({
          img: pictureFor(picture, sizes[type]!(n)),
          ...linkOf(merchant, picture),
        })),
    }
  const record = (goods: Goods) => ({
    id: goods.id,
    name: goods.name,
    image: sized(goods.image, 340, 340),
    price: yuan(shownPrice(goods, now)),
  })
  return {
    title,
    type: block.type,
    data: block.groups.map((ids) => {
      const data = ids.map((id) => store.goods.get(id)!).filter(({ onSale }) => onSale)
      return { data: data.map(record), show_num: data.length }
    }),
  }
}

/** The best-selling goods of a shop, not sorted by sales. */
function recommended(merchant: Merchant) {
  const goods = goodsOf(merchant)
  const best = [...goods].sort((a, b) => b.sold - a.sold).slice(0, MAX_RECOMMENDED)
  return goods.filter((one) => best.includes(one))
}

export const storefront: Handlers = {
  'merchant.getallcats'({ merchant_id }) {
    const merchant = merchantOf(merchant_id)
    const goods = goodsOf(merchant)
    return merchant.categories.flatMap(({ id, parentId, name }) => {
      const first = goods.find((one) => isInShopCategory(one, id))
      return first ? { id, parent_id: parentId, name, image_url: sized(first.image, 200, 200) } : []
    })
  },

  'v2merdeco.index'({ merchant_id }, { now }) {
    const merchant = merchantOf(merchant_id)
    return decorationOf(merchant).blocks.map((block) => blockRecord(merchant, block, now))
  },
  'v2merdeco.notice': ({ merchant_id }) => ({ content: decorationOf(merchantOf(merchant_id)).notice }),
  'v2merdeco.cate_ad'({ merchant_id }) {
    const merchant = merchantOf(merchant_id)
    return decorationOf(merchant).adverts.map((advert) => ({
      img: pictureFor(advert, '554x190'),
      location: merchant.categories.find(({ name, parentId }) => !parentId && name === advert.category)!.id,
      ...linkOf(merchant, advert),
    }))
  },
  'v2merdeco.rec_goods'({ merchant_id, sort, ...page }, { now }) {
    const rows = sortGoods(recommended(merchantOf(merchant_id)), sort, now)
    return pageOf(rows, page).map((goods) => {
      const { image_url, ...row } = goodsRow(goods, now)
      return { ...row, image: image_url }
    })
  },

  'v2merdeco.theme'({ id }) {
    const { merchant, name, note, scene, sorts, goods, byCategory } = themeOf(id)
    const used = (byCategory ? goods : []).map((one) => store.goods.get(one)!.merchantCategoryId)
    return {
      page_name: name,
      img: scene ? pictureFor({ words: [name, note], scene }, '750x420') : '',
      type: sorts ? 1 : 2,
      cates: merchant.categories
        .filter((category) => used.includes(category.id))
        .map((category) => ({ id: category.id, name: category.name })),
    }
  },
  'v2merdeco.theme_goods'({ theme_id, cate_id, sort, ...page }, { now }) {
    const { merchant, goods } = themeOf(theme_id)
    const where = { merchant_id: merchant.id, merchant_goods_cat_id: cate_id }
    const rows = findGoods({ where, order: sort }, now).filter(({ id }) => goods.includes(id))
    return pageOf(rows, page).map((one) => {
      const { id, name, image, is_markupbuy, label_ids } = feedGoods(one, now)
      const { seckill: _, ...price } = listPrice(one, now)
      return { id, name, image, ...price, is_markupbuy, label_ids, merchant_name: merchant.name }
    })
  },
}
