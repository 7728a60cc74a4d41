import { actionSheet, askPhone } from './ui'

/** Offers to call a number. */
export async function dial(number: string): Promise<void> {
  if ((await actionSheet(number, ['呼叫'])) === 0) window.location.href = `tel:${number}`
}

/** Opens a web address in the browser, any other one in the app that it belongs to. False when there is none. */
export async function openUrl(url: string): Promise<boolean> {
  if (/^https?:/i.test(url)) return Boolean(window.open(url, '_blank', 'noopener')) || true
  return (await askPhone('打开其他应用', url, { 已打开: true, 没有安装: false })) ?? false
}

export async function quitApp(): Promise<void> {
  window.close()
}

/** The count on the app's icon. */
export function setBadge(count: number): void {
  document.title = document.title.replace(/^(\(\d+\) )?/, count ? `(${count}) ` : '')
}
