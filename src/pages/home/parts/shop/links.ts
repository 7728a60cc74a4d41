import type { ShopLink } from '@/contract/v2merdeco'
import { goodsPage } from '@/config/common/pages'
import { route } from '@/kit/route'

export const categoryPage = (shop_id: number, { id, name }: { id: number | string; name?: string }) =>
  route('/topic/shangpin/shop_cats_goods', { shop_id, id, title: name })

/** Address that a picture of a shop opens; empty if it opens nothing. */
export function linkRoute(shop_id: number, { href_type, target, target_id, target_info, link }: ShopLink) {
  const id = target || target_id || ''
  switch (href_type) {
    case 1:
      return goodsPage(id)
    case 2:
      return categoryPage(shop_id, { id, name: target_info?.name })
    case 3:
      return route('/topic/shangpin/themepage', { shop_id, id })
    case 4:
      if (!/^https?:\/\//i.test(link ?? '')) return link ?? ''
      return route('/topic/setting/url_webview', { url: JSON.stringify({ url: link }) })
    default:
      return ''
  }
}
