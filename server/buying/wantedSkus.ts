import { piecesOf } from '../../src/domain/order/pieces'
import { refuse } from '../call'
import { shortName } from '../shop/goodsRecords'
import type { Goods, Sku } from '../store'
import { UNSUITABLE } from './reasons'
import type { Claim, OrderLine, OrderPart } from './records'
import { goodsOf, normalPrice } from './terms'

/** Finds the SKU that a user wants in exchange for another, by the description of the claim. */

/** Unifies what users write in different ways. */
const simplify = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[–—~]/g, '-')
    .replace(/[×*]/g, 'x')
    .replace(/厘米|公分/g, 'cm')
    .replace(/毫升/g, 'ml')
    .replace(/克/g, 'g')
    .replace(/(?<=\d)\s+(?=[a-z])/g, '')

/** A request that names no wish, such as 要换货 after 38码合适. */
const BARE_REQUEST = /^[\s\p{P}换要求更货一下个件双过来掉新的了吗吧谢]*$/u

/** The wish itself: in 我老公穿M，想换大一码, the size before it is not wanted. */
function findWish(text: string) {
  const wish = text.slice(Math.max(0, text.search(/[换要]/)))
  return BARE_REQUEST.test(wish) ? text : wish
}

/** Phrases that name an unwanted value, such as 不要霁蓝, and words that contain a value but mean any. */
const UNWANTED = /(?:不(?:想?要|是|喜欢)|平时穿)[^\s\p{P}换要是]*|花色|规格|别的/gu

/** Names under which users may know a value: the whole, each word, and 白 for 米白. */
function namesOf(value: string): string[] {
  const name = simplify(value)
  const words = name.split(/\s+|(?<=\p{Script=Han})(?=[a-z\d])/u)
  const colour = /^\p{Script=Han}{2,}$/u.test(name) ? [name.at(-1)!] : []
  return [...new Set([name, ...words, ...colour])]
}

/** Whether a text contains a name that is not part of another word or number. */
function isNamed(name: string, text: string) {
  const found = name.replace(/[.*+?^${}()|[\]\\/]/g, '\\$&')
  if (/^[a-z\d]|[a-z\d]$/.test(name)) return new RegExp(`(?<![a-z\\d])${found}(?![a-z\\d])`).test(text)
  if (name.length > 1) return text.includes(name)
  // A single character counts only by itself or next to one of these: 大 is also part of 大概.
  const han = '\\p{Script=Han}'
  return new RegExp(
    `(?<=[换要成选])${found}|${found}(?=[色款号码的])|(?<!${han})${found}(?!${han})`,
    'u',
  ).test(text)
}

function findNamedValues(values: string[], text: string): string[] {
  const names = values.flatMap(namesOf)
  const isUnique = (name: string) => names.indexOf(name) === names.lastIndexOf(name)
  return values.filter((value) => namesOf(value).some((name) => isUnique(name) && isNamed(name, text)))
}

/** SKUs that the description can mean, without the current one. Values that it does not name stay the same. */
export function findNamedSkus(goods: Goods, current: Sku, description: string): Sku[] {
  const { skus } = goods
  const title = shortName(goods)
  const isValue = skus.some(({ specs }) => specs.includes(title))
  // The name of an item can contain a value: 月白 in 月白三才盖碗.
  const text = simplify(isValue ? description : description.replaceAll(title, ' '))
  const wish = findWish(text.replace(UNWANTED, ' '))
  const wanted = current.specs.map((value, group) => {
    const values = [...new Set(skus.map(({ specs }) => specs[group]!))]
    const others = findNamedValues(values, wish).filter((one) => one !== value)
    return others.length ? others : [value]
  })
  return skus.filter(
    (sku) => sku !== current && sku.specs.every((value, group) => wanted[group]!.includes(value)),
  )
}

/**
 * Ids of the SKUs that replace goods whose specification does not suit the user, by line id. Refuses what the shop would
 * not send, so that the user can correct the description before returning anything.
 */
export function readWantedSkus({ lines }: OrderPart, items: Claim['items'], now: number) {
  const wanted: Record<number, number> = {}
  for (const line of lines) {
    const own = items.filter(({ lineId, reason }) => lineId === line.id && reason === UNSUITABLE)
    if (own.length) wanted[line.id] = readWantedSku(line, own, now, own.length < items.length).id
  }
  return wanted
}

function readWantedSku(
  { skuId }: OrderLine,
  items: Claim['items'],
  now: number,
  isOneOfSeveral: boolean,
): Sku {
  const { goods, sku: current } = goodsOf(skuId)
  const hasSamePrice = (sku: Sku) => normalPrice(goods, sku, now) === normalPrice(goods, current, now)
  const isInStock = ({ stock }: Sku) => stock >= piecesOf(items)
  const nameOf = ({ specs }: Sku) => `“${specs.join(' ')}”`
  const refuseItem = (problem: string) =>
    refuse(isOneOfSeveral ? `“${shortName(goods)}”：${problem}` : problem)

  const [wanted, another] = findNamedSkus(goods, current, items.map(({ remark }) => remark).join('\n'))
  if (another) return refuseItem('每次只能换成一种规格，请在问题描述中只写一种')
  if (!wanted) {
    const example = goods.skus.find((sku) => sku !== current && hasSamePrice(sku) && isInStock(sku))
    return refuseItem(
      example
        ? `请在问题描述中写明想换的规格，如${nameOf(example)}`
        : '暂无同价的其他规格可换，请改选原因或退货退款',
    )
  }
  if (!hasSamePrice(wanted)) return refuseItem(`${nameOf(wanted)}价格不同，请退货退款后重新下单`)
  if (!isInStock(wanted)) return refuseItem(`${nameOf(wanted)}库存不足，请换其他规格或退货退款`)
  return wanted
}
