import { get, post } from './method'

/** Short videos and image posts: feeds, the live shops of the discover tab, creator profiles, categories, detail, views, likes, goods clicks, search, publishing, deleting, watched and liked videos. */
export const video = {
  'video.index': get(),
  'video.merchant': get(),
  'video.like': get({ acts: true }),
  'video.cates': get(),
  'video.videos': get(),
  'video.records': get(),
  'video.livetv': get(),
  'video.detail': get(),
  'video.search': get(),
  'video.likes_video': get(),
  'video.views': post(),
  'video.click_goods': post(),
  'video.del_video': post(),
  'video.create': post(),
  'video.image_txt_create': post(),
}
