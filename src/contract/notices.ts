/** What the shop tells a user. */
export interface Notice {
  id: number
  /** What it is about, such as "delivery_notice". */
  code: string
  title: string
  content: string
  ctime: string
  /** The page it leads to; empty for none. */
  jump_url: string
  /** Of whoever gave rise to it: 1 a shop. */
  user_type?: 1 | 2
  /** Often as JSON text. */
  params: string | NoticeParams
}

/** What a notice tells besides, by its `code`. */
export interface NoticeParams extends Partial<InteractionParams> {
  /** Why a film or a story was not published, or was taken down, and why its author may publish no more. */
  advice?: string
  down_reason?: string
  video_ban?: string
}

/** The `params` of "video_likes" and "user_collection": who it was, and what he liked. */
export interface InteractionParams {
  user_id: number
  avatar: string
  nickname: string
  /** 1: the user follows him, too. */
  collection_status?: 0 | 1
  content_type?: 1 | 2
  video_id?: number
  cover_img?: string
}

/** When the user last read each group, in Unix seconds, and the newest notice of each, if there is one. */
export interface NoticeStatus {
  last_message_time: number
  last_point_message_time: number
  last_sns_message_time: number
  last_system_message?: Notice
  last_point_message?: Notice
  last_interactive_message?: Notice
}
