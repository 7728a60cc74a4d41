import { db } from '@/config/db'
import { blankWriting, type Writing } from '@/domain/content/writing'

/** What was written to this film or story before: who goes back to cut it once more writes nothing twice. */
export function loadContentDraft(about: string): Writing {
  const kept = db.get('release_writing')
  return kept && kept.about === about ? kept : blankWriting(about)
}

export function clearContentDraft() {
  db.del('release_writing')
  db.del('release_selGoods')
}
