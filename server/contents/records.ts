/** A film or a story that somebody has put into the app. */
export interface Content {
  id: number
  /** 1 a film, 2 a story in pictures. */
  kind: 1 | 2
  /** Its author: a person, or a shop, which has no `userId`. */
  userId: number
  merchantId?: number
  title: string
  text: string
  cover: string
  /** Of a story, in their order. */
  pictures: string[]
  /** Of a film: the address that plays it. */
  film: string
  topicIds: number[]
  /** 2 bought and recommended, 1 sold by the author. */
  goods: { id: number; type: 1 | 2 }[]
  at: number
  views: number
  likes: number
  collections: number
  /** 1 looked at by the platform, 2 passed, -1 refused, -2 taken down. */
  status: number
  isOnShelf: boolean
  /** Stands before its author's other works. */
  isPinned?: boolean
  /** Not for young people. */
  isForAdults?: boolean
  /** Of the live with the same id. */
  isRecording?: boolean
}

/** What contents gather under. */
export interface Topic {
  /** Nobody tells anything under it any more. */
  isClosed?: boolean
  id: number
  name: string
  /** 0 for one that others stand below. */
  parentId: number
  image: string
  text: string
}
