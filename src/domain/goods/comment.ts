import type { GoodsComment } from '@/contract/goods'
import { maskNumber } from '../text'

/** Comments are public: who has no name but a number is told by a number that cannot be dialled. */
export function readComment(comment: GoodsComment): GoodsComment {
  const { nickname, mobile } = comment.user
  const isName = /\D/.test(nickname?.trim() ?? '')
  return {
    ...comment,
    ctime: comment.ctime.slice(0, 10),
    user: { ...comment.user, nickname: isName ? nickname : maskNumber(mobile) },
  }
}
