import { AuthorType, ContentType } from '@/contract/codes'
import type { Complaint } from '@/contract/live'
import { route, type QueryValue } from '@/kit/route'

type Id = number | string
type ExtraQuery = Record<string, QueryValue>

/** `tp` of a merchant that sells meals. */
export const RESTAURANT = 1

/** `more`: further query values. */
export const goodsPage = (id: Id, more?: ExtraQuery) =>
  route('/pages/shangpin/shangpin_details', { id, ...more })

/**
 * Page of an item that an anchor or author sells. `from` is the place where the user found the item, for the
 * commission.
 */
export const soldGoodsPage = (id: Id, from: { target_type: string; target_id: Id }) =>
  route('/pages-live/live/goods_details', { id, ...from })

export const shopPage = (id: Id, more?: ExtraQuery) => route('/pages/home/pinpaijie', { id, ...more })

export const teamPage = (id: number) => route('/pages-boost/spell_group/spell_group_detail', { id })

/** Restaurants with `is_food2` 1 have the newer pages. */
export const restaurantPage = (s_id: Id, is_food2?: number) =>
  route(is_food2 === 1 ? '/pages/food/dish_home' : '/pages/food/shop_home', { s_id })

export const merchantPage = ({ id, tp, is_food2 }: { id: Id; tp?: number; is_food2?: number }) =>
  tp === RESTAURANT ? restaurantPage(id, is_food2) : shopPage(id)

export const reportPage = (complaint: Complaint) => route('/pages-live/zhibo/jubao', { ...complaint })

export const authorPage = (user_type: number, id: Id, more?: ExtraQuery) =>
  user_type === AuthorType.shop
    ? route('/pages-live/zhibo/video_shop', { id, ...more })
    : route('/pages-live/record-video/personalHome', { user_id: id, ...more })

/** Page of a film, an image post or an item; empty for other types. */
export function contentPage(content_type: number, id: Id) {
  switch (content_type) {
    case ContentType.film:
      // Without `clear_cache`, the page would continue the list that it played last.
      return route('/pages-live/zhibo/video_detail', {
        clear_cache: 1,
        openPage: 'live_list',
        type: 'videos',
        id,
      })
    case ContentType.imagePost:
      return route('/pages-live/found/cover_detail', { id })
    case ContentType.goods:
      return goodsPage(id)
    default:
      return ''
  }
}
