import { openUrl } from '@/kit/phone'
import { systemInfo } from '@/kit/system'
import { actionSheet, loadForTap, modal } from '@/kit/ui'

/** `coordinate` is "latitude,longitude", or empty if the place is not known. */
export function openStoreMap({ coordinate, store_name }: { coordinate: string; store_name: string }) {
  const [latitude, longitude] = coordinate.split(',')
  if (latitude && longitude) void toMapAPP(latitude, longitude, store_name)
}

export async function toMapAPP(latitude: number | string, longitude: number | string, name: string) {
  const links = await loadForTap(() => import('@/domain/mapLinks'))
  if (!links) return
  const { mapApps, mapLink } = links
  const app = mapApps[await actionSheet('选择地图应用', [...mapApps])]
  if (!app) return
  const link = mapLink(app, systemInfo().osName === 'Android', { latitude, longitude, name })
  if (!(await openUrl(link))) await modal({ content: '本机未安装指定的地图应用', showCancel: false })
}
