import type { GoodsComment } from '@/contract/goods'

/** A phone number as others may see it; any other text as it is. */
export const maskNumber = (digits: string) => digits.replace(/^(\d{3})\d+(\d{4})$/, '$1****$2')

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
