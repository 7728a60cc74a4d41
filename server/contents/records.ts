/** A film, an image post, or the recording of a live stream. */
export interface Content {
  id: number
  /** 1 film, 2 image post. */
  kind: 1 | 2
  /** The author. For a shop, `userId` is 0. */
  userId: number
  merchantId?: number
  title: string
  text: string
  cover: string
  /** For an image post, in their order. */
  pictures: string[]
  /** Address of the film; empty for an image post. */
  film: string
  topicIds: number[]
  /** Linked goods: 1 sold by the author, 2 bought on their own page, such as those that a user recommends. */
  goods: { id: number; type: 1 | 2 }[]
  at: number
  views: number
  likes: number
  collections: number
  /** 1 in review, which it passes after a few seconds, 2 passed, -1 refused, -2 taken down. */
  status: number
  isOnShelf: boolean
  /** Shown before the other films of its shop. */
  isPinned?: boolean
  isForAdults?: boolean
  /** The recording of the live room with the same id. */
  isRecording?: boolean
}

export interface Topic {
  /** Accepts no new contents. */
  isClosed?: boolean
  id: number
  name: string
  /** 0 for a topic of the first level. */
  parentId: number
  image: string
  text: string
}
