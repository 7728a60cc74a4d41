import { copyText } from './clipboard'
import { actionSheet, askPhone, openScreen, toast } from './ui'

/** Offers to call a number. */
export async function dial(number: string): Promise<void> {
  const choice = await actionSheet(number, ['呼叫', '复制号码'])
  if (choice === 0) window.location.href = `tel:${number}`
  if (choice === 1 && (await copyText(number))) toast('已复制')
}

/** Opens a web address in the browser, any other one in the app that it belongs to. False when it did not open. */
export async function openUrl(url: string): Promise<boolean> {
  if (!/^https?:/i.test(url))
    return (await askPhone('打开其他应用', url, { 已打开: true, 没有安装: false })) !== false
  const opened = window.open(url, '_blank')
  if (opened) opened.opener = null
  return Boolean(opened)
}

/** Ends the app. A browser lets only a tap of its user close a window, so the app leaves a way back in. */
export async function quitApp(): Promise<void> {
  await openScreen(() => import('./QuitScreen.vue'))
}

/** The count on the app's icon; in a browser tab it stands before the title. */
export function setBadge(count: number): void {
  document.title = document.title.replace(/^(\(\d+\) )?/, count ? `(${count}) ` : '')
  void navigator.setAppBadge?.(count).catch(() => {})
}
