import { unitsLeft } from '../buying/supplies'
import type { LabelName } from '../seed/labels'
import { store, type Goods } from '../store'
import { aboutGoods, admitNoAnswer, isSent, nameOf, type AnswerContext } from './context'

/** Answers from the facts table, the labels, the SKUs and the stock of an item. */

const findFacts = ({ facts }: Goods, isWanted: (name: string, value: string) => boolean) =>
  Object.entries(facts)
    .filter((row) => isWanted(...row))
    .map(([name, value]) => `${name}：${value}`)

/** The rows of the facts table that have one of these words in their name or in their value. */
export const factsOf = (goods: Goods, words: RegExp) =>
  findFacts(goods, (name, value) => words.test(name) || words.test(value))

const choicesOf = ({ specNames, skus }: Goods, names = /./) =>
  specNames.flatMap((name, index) => {
    const values = new Set(skus.map(({ specs }) => specs[index]))
    return names.test(name) ? `${name}有${[...values].join('、')}` : []
  })

const hasLabel = ({ labelIds }: Goods, name: LabelName) =>
  labelIds.some((id) => store.labels.get(id)!.name === name)

export const describeFacts = (names: RegExp) =>
  aboutGoods((context) => {
    const { goods } = context
    const rows = [...factsOf(goods, names), ...choicesOf(goods, names)]
    return rows.length ? `${nameOf(goods)}的${rows.join('；')}。` : admitNoAnswer(context)
  })

/** Answers from the rows whose names are in the question. */
export function describeNamedFacts(context: AnswerContext, question: string) {
  const { goods } = context
  const rows = goods ? findFacts(goods, (name) => question.includes(name)) : []
  return goods && rows.length ? `${nameOf(goods)}的${rows.join('；')}。` : admitNoAnswer(context)
}

export const describeChoices = aboutGoods(({ goods }) => {
  const choices = [...choicesOf(goods), ...factsOf(goods, /规格/)]
  return choices.length ? `${nameOf(goods)}的${choices.join('；')}。` : `${nameOf(goods)}只有这一款。`
})

export const describeWrapping = aboutGoods((context) => {
  const { goods } = context
  const rows = [...(hasLabel(goods, '礼盒装') ? ['是礼盒装'] : []), ...factsOf(goods, /包装/)]
  return rows.length ? `${nameOf(goods)}${rows.join('，')}。` : admitNoAnswer(context)
})

export const describeCustomisation = aboutGoods((context) => {
  const { goods } = context
  if (!hasLabel(goods, '可定制')) return admitNoAnswer(context)
  const [time = ''] = factsOf(goods, /工期/)
  return `${nameOf(goods)}可以定制，要写、要刻的内容，下单时填在“买家留言”里。${time && `${time}。`}`
})

export const describeStock = aboutGoods(({ goods }) => {
  const { id, skus, presale, onSale } = goods
  const name = nameOf(goods)
  if (!onSale) return `${name}已经下架了。`
  if (presale)
    return unitsLeft({ from: 'presale', id, units: 1 })
      ? `${name}正在预售，可以下单。`
      : `${name}的预售已经订满了。`
  const soldOut = skus.filter(({ stock }) => !stock).map(({ specs }) => specs.join(' '))
  if (soldOut.length === skus.length) return `${name}暂时没有货了。`
  const missing = soldOut.length ? `，只有${soldOut.join('、')}暂时缺货` : ''
  return `${name}${isSent(goods) ? '有现货，' : ''}可以直接下单${missing}。`
})
