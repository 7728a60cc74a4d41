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
    // Both contain values: 花 and 格.
    .replace(/花色|规格/g, '款')
    .replace(/能不能|可不可以/g, '可以')
    .replace(/(?<=\d)\s+(?=[a-z])/g, '')

/** Words around the wanted value, as in 麻烦帮我换成豆青的可以吗. 我 alone is none of them: it begins 我37码. */
const COURTESIES =
  /我[想要换]|[帮给]我|[烦苦谢托]了|[\s\p{P}\p{S}换要成为改想请麻烦帮忙给老板亲您好辛苦感多拜托啦哦呢个一件只双条套款同那就行把颜色尺寸货的码号吧吗可以谢]/gu

/** Separates the parts of a text, also in 太小了换豆青. */
const SEPARATOR = /[\n,。;!?]|(?<=了)\s*(?=[想换要])/

/** Names under which users may know a value: the whole, each word, and 白 for 米白. */
function namesOf(value: string): string[] {
  const name = simplify(value)
  const words = name.split(/\s+|(?<=\p{Script=Han})(?=[a-z\d])/u)
  const colour = /[红黄蓝绿青紫粉白灰黑棕褐]$/.exec(name) ?? []
  return [...new Set([name, ...words, ...colour])]
}

/** Whether a text contains a name that is not part of another word or number. */
function isNamed(name: string, text: string) {
  const found = name.replace(/[.*+?^${}()|[\]\\/]/g, '\\$&')
  if (/^[a-z\d]|[a-z\d]$/.test(name)) return new RegExp(`(?<![a-z\\d])${found}(?![a-z\\d])`).test(text)
  return text.includes(name)
}

function findNamedValues(values: string[], text: string): string[] {
  const names = values.flatMap(namesOf)
  const isUnique = (name: string) => names.indexOf(name) === names.lastIndexOf(name)
  return values.filter((value) => namesOf(value).some((name) => isUnique(name) && isNamed(name, text)))
}

const SUITABLE_SIZE = /(?:尺码|码数|尺寸|大小|容量|直径)(?:不变|不用换|一样|合适|[刚正]好|没问题)(?!的)/g
const SIZE = /[大小紧松肥胖瘦长短宽窄勒挤绷码寸量径穿\d]|合身|(?<!色)不合适|不[上下进]/
const LOOK = /[色图深浅]|画面|喜欢|好看/

/** Whether the user asks for this SKU, and does not only mention it, as in 除了蓝色都行. */
function isAskedFor(wanted: Sku, current: Sku, text: string, specNames: string[]) {
  const names = [...wanted.specs, ...current.specs, ...specNames].flatMap(namesOf)
  // Otherwise, 蓝 would also be removed from 蓝草蓝.
  names.sort((one, other) => other.length - one.length)
  const isWish = (part: string) =>
    !names.reduce((rest, name) => rest.replaceAll(name, ''), part).replace(COURTESIES, '')
  const parts = text.replace(SUITABLE_SIZE, '').split(SEPARATOR)
  // Without 换 or 要, a value is a wish only if no comment follows, unlike in 一件L，一件M，M的小了.
  const wishes = parts
    .filter((part, index) => isWish(/[换要]/.test(part) ? part : parts.slice(index).join()))
    .join()
  // The same size may not suit a user who writes 扣不上，换豆绿. It is kept only if all comments are on the look.
  const isSizeKept = parts.every((part) => !SIZE.test(part) && (isWish(part) || LOOK.test(part)))
  const isUnsuitable = (group: number) => (/[尺量径]/.test(specNames[group]!) ? !isSizeKept : /色/.test(text))
  return wanted.specs.every(
    (value, group) =>
      findNamedValues([value], wishes).length || (value === current.specs[group] && !isUnsuitable(group)),
  )
}

/**
 * SKUs that the description names, without the current one. Values that it does not name stay the same. Empty if the user
 * may mean something else, because goods from an exchange cannot be exchanged again.
 */
export function findNamedSkus({ skus, specNames }: Goods, current: Sku, description: string): Sku[] {
  const text = simplify(description)
  const wanted = current.specs.map((value, group) => {
    const values = [...new Set(skus.map(({ specs }) => specs[group]!))]
    const others = findNamedValues(values, text).filter((one) => one !== value)
    return others.length ? others : [value]
  })
  const named = skus.filter(
    (sku) => sku !== current && sku.specs.every((value, group) => wanted[group]!.includes(value)),
  )
  return named.length > 1 ? named : named.filter((sku) => isAskedFor(sku, current, text, specNames))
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
  if (another) {
    const quantity = piecesOf(items) > 1 ? '，数量也只填这一种的' : ''
    return refuseItem(`每次只能换成一种规格，请在问题描述中只写想换的那一种${quantity}`)
  }
  if (!wanted) {
    const example = goods.skus.find((sku) => sku !== current && hasSamePrice(sku) && isInStock(sku))
    return refuseItem(
      example
        ? `请在问题描述中只写想换的规格，如${nameOf(example)}`
        : '暂无同价的其他规格可换，请改选原因或退货退款',
    )
  }
  if (!hasSamePrice(wanted)) return refuseItem(`${nameOf(wanted)}价格不同，请退货退款后重新下单`)
  if (!isInStock(wanted)) return refuseItem(`${nameOf(wanted)}库存不足，请换其他规格或退货退款`)
  return wanted
}
