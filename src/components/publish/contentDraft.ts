import { db } from '@/config/db'
import { blankWriting, type Writing } from '@/domain/content/writing'

/**
 * Returns the text that was saved for this film or image post, so that it is kept when the user goes back to edit the
 * film.
 */
export function loadContentDraft(about: string): Writing {
  const kept = db.get('release_writing')
  return kept && kept.about === about ? kept : blankWriting(about)
}

export function clearContentDraft() {
  db.del('release_writing')
  db.del('release_selGoods')
}
