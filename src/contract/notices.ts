export interface Notice {
  id: number
  /** Topic, such as "delivery_notice". */
  code: string
  title: string
  content: string
  ctime: string
  /** Page to open; empty for none. */
  jump_url: string
  /** Type of the sender: 1 a shop, 2 a person. */
  user_type?: 1 | 2
  /** Often as JSON text. */
  params: string | NoticeParams
}

/** Further fields, depending on `code`. */
export interface NoticeParams extends Partial<InteractionParams> {
  /** Why a film or an image post was rejected. */
  advice?: string
  /** Why a film or an image post was removed. */
  down_reason?: string
  /** Why the user is banned from publishing. */
  video_ban?: string
}

/** `params` of "video_likes" and "user_collection": the other user, and for a like the content. */
export interface InteractionParams {
  user_id: number
  avatar: string
  nickname: string
  /** 1: the user follows them. */
  collection_status?: 0 | 1
  content_type?: 1 | 2
  video_id?: number
  cover_img?: string
}

/** When the user last read each group, in Unix seconds, and the latest notice of each. */
export interface NoticeStatus {
  last_message_time: number
  last_point_message_time: number
  last_sns_message_time: number
  last_system_message?: Notice
  last_point_message?: Notice
  last_interactive_message?: Notice
}
