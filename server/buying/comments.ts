import { isDeepStrictEqual } from 'node:util'
import type { OrderEvaluation } from '../../src/contract/user'
import { sum } from '../../src/domain/money'
import { maskNumber } from '../../src/domain/text'
import { refuse } from '../call'
import { settings } from '../core'
import { store, type Comment, type User } from '../store'
import { uploadedPictures } from '../uploads'
import { entries, text } from './input'
import type { OrderPart } from './records'

const PICTURES = 5

const score = (value: unknown) => Math.min(5, Math.max(1, Math.floor(Number(value)) || 5))

/** What a comment brings: more with pictures. Points and strange signs are no words. */
export function pointsFor({ content, images }: Pick<Comment, 'content' | 'images'>) {
  const words = content.replace(/[^\p{L}\p{N}]/gu, '').length
  const isShown =
    images.length >= settings.goods_comments_word_count_image &&
    words >= settings.goods_comments_word_count_with_image
  if (isShown) return settings.goods_comments_word_count_image_points
  return words >= settings.goods_comments_word_count ? settings.goods_comments_word_count_point : 0
}

/** A stay is judged by its sides, and its score is what they come to. */
function judgedStay(
  { id, merchantId, stay }: OrderPart,
  said: OrderEvaluation['comments'][0],
): Partial<Comment> {
  if (!stay) return {}
  const sides = {
    clean: score(said.score_clean),
    service: score(said.score_service),
    environment: score(said.score_environment),
    facilities: score(said.score_facilities),
  }
  const { in_ts: inTs, out_ts: outTs, room_night: nights, room_nums: rooms } = stay
  return {
    score: sum(Object.values(sides)) / 4,
    stay: { hotelId: merchantId, orderId: id, inTs, outTs, nights, rooms, sides },
  }
}

/** What a buyer says about the goods of an order: one comment for each, however many specifications were bought. */
export function readComments(
  part: OrderPart,
  { comments }: OrderEvaluation,
  user: User,
  now: number,
): Omit<Comment, 'id'>[] {
  const { lines } = part
  const said = entries(comments)
  const goodsIds = said.map(({ goods_id }) => Number(goods_id))
  if (!said.length || new Set(goodsIds).size < said.length) refuse('商品信息有变化，请返回后再试')
  return said.map((one) => {
    const { goods_id, describe, content, images } = one
    const bought = lines.filter(({ goodsId }) => goodsId === Number(goods_id))
    if (!bought.length) refuse('商品信息有变化，请返回后再试')
    return {
      goodsId: Number(goods_id),
      userId: user.id,
      author: { nickname: maskNumber(user.nickname), avatar: user.avatar, mobile: maskNumber(user.mobile) },
      at: now,
      score: score(describe),
      addon: bought.map(({ spec }) => spec).join(','),
      nums: bought.reduce((total, { nums }) => total + nums, 0),
      content: text(content, 500),
      images: uploadedPictures(images).slice(0, PICTURES),
      answer: '',
      ...judgedStay(part, one),
    }
  })
}

/** Whether the same was said at that time. */
export const isPublished = (comment: Omit<Comment, 'id'>, at: number) =>
  store.comments.some((one) => isDeepStrictEqual(one, { ...comment, id: one.id, at }))
