import { copyText } from './clipboard'
import { actionSheet, simulateService, openScreen, toast } from './ui'

/** Lets the user call a number or copy it. */
export async function dial(number: string): Promise<void> {
  const choice = await actionSheet(number, ['呼叫', '复制号码'])
  if (choice === 0) window.location.href = `tel:${number}`
  if (choice === 1 && (await copyText(number))) toast('已复制')
}

/**
 * Opens a web address in the browser, and simulates another app for any other address. Resolves to false if the browser
 * blocks the window or the app is not installed.
 */
export async function openUrl(url: string): Promise<boolean> {
  if (!/^https?:/i.test(url))
    return (await simulateService('打开其他应用', url, { 已打开: true, 没有安装: false })) !== false
  const opened = window.open(url, '_blank')
  if (opened) opened.opener = null
  return Boolean(opened)
}

/**
 * Quits the app. A browser may not let it close the window, so the last screen has a button that opens the app again.
 */
export async function quitApp(): Promise<void> {
  await openScreen(() => import('./QuitScreen.vue'))
}

/** Shows a number on the app's icon, and in a browser also before the title of the window. */
export function setBadge(count: number): void {
  document.title = document.title.replace(/^(\(\d+\) )?/, count ? `(${count}) ` : '')
  void navigator.setAppBadge?.(count).catch(() => {})
}
