import { navigateTo } from '@/config/common/navigation'
import { reportPage } from '@/config/common/pages'
import { db } from '@/config/db'
import { actionSheet, modal, toast } from '@/kit/ui'

export async function openBlacklistMenu(target_type: 'person' | 'shop', target_id: number | string) {
  const key = `${target_type === 'shop' ? 'shop' : 'user'}_${target_id}`
  const isBlocked = !!(db.get('blacklist') || {})[key]
  const chosen = await actionSheet('', [isBlocked ? '解除黑名单' : '加入黑名单', '举报'])
  if (chosen === 1) return navigateTo(reportPage({ target_type, target_id }))
  if (chosen !== 0) return
  const content = 'Ta将不能回复我的动态、评论、私信。动态、评论、私信即将上线，敬请期待'
  if (!isBlocked && !(await modal({ content, cancelText: '放弃', confirmText: '拉黑TA' }))) return
  db.set('blacklist', { ...(db.get('blacklist') || {}), [key]: !isBlocked })
  toast(isBlocked ? '已解除' : '已成功')
}
