import { api } from '@/config/api'
import { pushSocketPath } from '@/config/settings'
import { jumpLaunchApp } from '@/config/tools/links'
import { decidePush } from '@/domain/push'
import { localNotification, onPush, subscribe } from '@/kit/push'
import { systemInfo } from '@/kit/system'

/** Handles push messages until the app is closed: `decidePush` decides which to show, and when to open their pages. */
export function startPush() {
  onPush((event) => {
    const { payload, isShown, opensPage } = decidePush(event, systemInfo().osName === 'Android')
    if (isShown)
      localNotification(payload.content!, { title: payload.title!, payload: JSON.stringify(payload) })
    if (!opensPage) return
    jumpLaunchApp(`vomo://extinfoNew${payload.jump}`)
    if (payload.task_id) void api.pushtask_click({ id: payload.task_id })
  })
  if (pushSocketPath) subscribe(pushSocketPath)
}
