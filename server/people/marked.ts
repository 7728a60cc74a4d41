import { MarkType } from '../../src/contract/codes'
import { latestFirst } from '../paging'
import { store, type Mark, type User } from '../store'

export function isMarked(user: User | null, type: number, targetId: number, marks = store.favourites) {
  if (!user) return false
  return marks.some((mark) => mark.userId === user.id && mark.type === type && mark.targetId === targetId)
}

export const countFollowers = ({ id }: User) =>
  store.favourites.filter((mark) => mark.type === MarkType.person && mark.targetId === id).length

export const isFollow = ({ type }: Mark) => type === MarkType.person || type === MarkType.shop

/** Counts the users and shops that a user follows. */
export const countFollowed = ({ id }: User) =>
  store.favourites.filter((mark) => mark.userId === id && isFollow(mark)).length

export const isSameMark = (a: Mark) => (b: Mark) =>
  a.userId === b.userId && a.type === b.type && a.targetId === b.targetId

/**
 * The chosen marks, the latest first. A table has its latest marks at the end: one that comes before the others would
 * make all of them be saved again.
 */
export const latestMarks = (marks: Mark[], isChosen: (mark: Mark) => boolean) =>
  marks.filter(isChosen).reverse().sort(latestFirst)

/** With `wanted`, changes nothing if the mark is already as wanted. Returns how many marks were added: 1, -1 or 0. */
export function toggleMark(marks: Mark[], mark: Mark, wanted?: boolean) {
  const at = marks.findIndex(isSameMark(mark))
  if (at >= 0 === wanted) return 0
  if (at < 0) return (marks.push(mark), 1)
  marks.splice(at, 1)
  return -1
}
