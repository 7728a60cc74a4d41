import { db } from '@/config/db'
import { emptyDraft, type ContentDraft } from '@/domain/content/contentDraft'

/** Returns the draft that was saved for this film or image post, or an empty one. */
export function loadContentDraft(about: string): ContentDraft {
  const saved = db.get('release_writing')
  return saved && saved.about === about ? saved : emptyDraft(about)
}

export function clearContentDraft() {
  db.del('release_writing')
  db.del('release_selGoods')
  db.del('content_topic')
}
