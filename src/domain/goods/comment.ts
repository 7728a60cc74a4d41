import type { GoodsComment } from '@/contract/goods'
import { maskNumber } from '../text'

/** Evaluations are public, so a user without a name, or with a number as name, is shown with a masked phone number. */
export function readComment(comment: GoodsComment): GoodsComment {
  const { nickname, mobile } = comment.user
  const isName = /\D/.test(nickname?.trim() ?? '')
  return {
    ...comment,
    ctime: comment.ctime.slice(0, 10),
    user: { ...comment.user, nickname: isName ? nickname : maskNumber(mobile) },
  }
}
