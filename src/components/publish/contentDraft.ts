import { db } from '@/config/db'
import { emptyDraft, type ContentDraft } from '@/domain/content/contentDraft'

/**
 * Returns the text that was saved for this film or image post, so that it is kept when the user goes back to edit the
 * film.
 */
export function loadContentDraft(about: string): ContentDraft {
  const saved = db.get('release_writing')
  return saved && saved.about === about ? saved : emptyDraft(about)
}

export function clearContentDraft() {
  db.del('release_writing')
  db.del('release_selGoods')
}
