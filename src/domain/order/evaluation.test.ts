import { expect, test } from 'vitest'
import { OrderType } from '@/contract/codes'
import type { OrderLine } from '@/contract/order'
import {
  evaluationOf,
  evaluationHint,
  goodsEvaluations,
  orderScores,
  stayScores,
  type OrderToEvaluate,
} from './evaluation'

const line = (goods_id: number, addon: string) => ({ goods_id, addon }) as OrderLine
const order = (order_type: number): OrderToEvaluate => ({
  order_id: '1',
  merchant_id: 101,
  merchant_name: '听山窑',
  order_type,
  products: [line(7, '天青'), line(8, ''), line(7, '月白')],
})

test('combines the specifications of an item, and sends the best score if none was given', () => {
  const evaluations = goodsEvaluations(order(OrderType.normal))
  evaluations[1]!.images = ['/a', '/b']
  evaluations[1]!.score = 3
  expect(evaluationOf(order(OrderType.normal), evaluations, orderScores(), stayScores())).toEqual({
    order_id: '1',
    merchant_id: 101,
    comments: [
      { goods_id: 7, addon: '天青,月白', describe: 5, content: '', images: '' },
      { goods_id: 8, addon: '', describe: 3, content: '', images: '/a,/b' },
    ],
    logistics: 5,
    service: 5,
  })
})

test('sends the scores of a stay, also those that were not given', () => {
  const hotel = order(OrderType.hotel)
  const stay = { ...stayScores(), score_clean: 1 }
  expect(evaluationOf(hotel, goodsEvaluations(hotel), orderScores(), stay).comments[0]).toMatchObject({
    score_clean: 1,
    score_service: 0,
    score_environment: 0,
    score_facilities: 0,
  })
})

test('promises points only if both kinds of evaluation earn some', () => {
  const setting = {
    commission_open: 0,
    guide_page: '',
    goods_comments_word_count: 15,
    goods_comments_word_count_with_image: 10,
    goods_comments_word_count_image: 1,
    goods_comments_word_count_point: 10,
    goods_comments_word_count_image_points: '20',
  }
  expect(evaluationHint(setting)).toBe(
    '完成优质评价最高可得20积分（15字以上评价或10字以上带1图评价，不含标点符号及特殊字符）',
  )
  const plain = '提供更多评价内容，可以帮助更多想买的人'
  expect(evaluationHint({ ...setting, goods_comments_word_count_point: 0 })).toBe(plain)
  expect(evaluationHint(null)).toBe(plain)
})
