import { readNumbers } from '@/contract/numbers'
import type { Notice, NoticeParams } from '@/contract/notices'
import { parseRecord } from './json'

/** Titles for places that do not show the server's own title. */
export const noticeTitles: Record<string, string> = {
  remind_order_pay: '订单支付提醒',
  delivery_notice: '订单发货提醒',
  aftersales_pass: '订单售后提醒',
  refund_success: '订单退款提醒',
  user_collection: '关注',
  video_audit_fail: '内容审核失败',
  video_likes: '内容点赞',
  video_down: '内容强制下架',
  video_ban: '内容账号被封禁',
}

/** Whether the notice has its own page, which reads it from storage. */
export const hasDetail = ({ code }: Notice) => ['video_audit_fail', 'video_down', 'video_ban'].includes(code)

export const noticeParams = ({ params }: Pick<Notice, 'params'>) =>
  parseRecord<NoticeParams>(typeof params === 'string' ? readNumbers(params) : params)
