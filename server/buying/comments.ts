import { isDeepStrictEqual } from 'node:util'
import type { OrderEvaluation } from '../../src/contract/user'
import { sum } from '../../src/domain/money'
import { piecesOf } from '../../src/domain/order/pieces'
import { maskNumber } from '../../src/domain/text'
import { refuse } from '../call'
import { settings } from '../core'
import { store, type Comment, type User } from '../store'
import { uploadedPictures } from '../uploads'
import { readEntries, readText } from './input'
import type { OrderPart } from './records'

const MAX_PICTURES = 5

const readScore = (value: unknown) => Math.min(5, Math.max(1, Math.floor(Number(value)) || 5))

/** Points for an evaluation; more with pictures. Only letters and digits count towards its length. */
export function evaluationPoints({ content, images }: Pick<Comment, 'content' | 'images'>) {
  const characterCount = content.replace(/[^\p{L}\p{N}]/gu, '').length
  const hasPictureBonus =
    images.length >= settings.goods_comments_word_count_image &&
    characterCount >= settings.goods_comments_word_count_with_image
  if (hasPictureBonus) return settings.goods_comments_word_count_image_points
  return characterCount >= settings.goods_comments_word_count ? settings.goods_comments_word_count_point : 0
}

/** A hotel stay has several scores; its total score is their average. */
function readStayScores(
  { id, merchantId, stay }: OrderPart,
  evaluation: OrderEvaluation['comments'][0],
): Partial<Comment> {
  if (!stay) return {}
  const sides = {
    clean: readScore(evaluation.score_clean),
    service: readScore(evaluation.score_service),
    environment: readScore(evaluation.score_environment),
    facilities: readScore(evaluation.score_facilities),
  }
  const { in_ts: inTs, out_ts: outTs, room_night: nights, room_nums: rooms } = stay
  return {
    score: sum(Object.values(sides)) / 4,
    stay: { hotelId: merchantId, orderId: id, inTs, outTs, nights, rooms, sides },
  }
}

/** Refuses two evaluations of the same item in one request, even if several SKUs of it were ordered. */
export function readEvaluations(
  part: OrderPart,
  { comments }: OrderEvaluation,
  user: User,
  now: number,
): Omit<Comment, 'id'>[] {
  const { lines } = part
  const evaluations = readEntries(comments)
  const goodsIds = evaluations.map(({ goods_id }) => Number(goods_id))
  if (!evaluations.length || new Set(goodsIds).size < evaluations.length)
    refuse('商品信息有变化，请返回后再试')
  return evaluations.map((one) => {
    const { goods_id, describe, content, images } = one
    const bought = lines.filter(({ goodsId }) => goodsId === Number(goods_id))
    if (!bought.length) refuse('商品信息有变化，请返回后再试')
    return {
      goodsId: Number(goods_id),
      userId: user.id,
      author: { nickname: maskNumber(user.nickname), avatar: user.avatar, mobile: maskNumber(user.mobile) },
      at: now,
      score: readScore(describe),
      addon: bought.map(({ spec }) => spec).join(','),
      nums: piecesOf(bought),
      image: bought[0]!.image,
      content: readText(content, 500),
      images: uploadedPictures(images).slice(0, MAX_PICTURES),
      answer: '',
      ...readStayScores(part, one),
    }
  })
}

/** Whether the same evaluation was published at this time. */
export const isPublished = (comment: Omit<Comment, 'id'>, at: number) =>
  store.comments.some((one) => isDeepStrictEqual(one, { ...comment, id: one.id, at }))
