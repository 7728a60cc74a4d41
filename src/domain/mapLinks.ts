export interface Place {
  latitude: number | string
  longitude: number | string
  name: string
}

export const mapApps = ['腾讯地图', '百度地图', '高德地图'] as const
type MapApp = (typeof mapApps)[number]

/** The name is encoded, because it can contain "&" or "#". */
export function mapLink(app: MapApp, isAndroid: boolean, { latitude, longitude, name }: Place) {
  const point = `${latitude},${longitude}`
  const title = encodeURIComponent(name)
  if (app === '腾讯地图') return `qqmap://map/geocoder?coord=${point}&referer=xxx`
  if (app === '百度地图') {
    return isAndroid
      ? `baidumap://map/marker?location=${point}&title=${title}&coord_type=gcj02&src=andr.baidu.openAPIdemo`
      : `baidumap://map/marker?location=${point}&title=${title}&content=${title}&src=ios.baidu.openAPIdemo&coord_type=gcj02`
  }
  const [scheme, source] = isAndroid ? ['androidamap', 'appname'] : ['iosamap', 'applicationName']
  return `${scheme}://viewMap?sourceApplication=${source}&poiname=${title}&lat=${latitude}&lon=${longitude}&dev=0`
}
