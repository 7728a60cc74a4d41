import type { MarkedRow } from '../../src/contract/user'
import { refuse, type Handlers } from '../call'
import { sized } from '../pictures/addresses'
import { shownPrice, yuan } from '../prices'
import { store, type Mark, type User } from '../store'
import { pageOf } from '../paging'

const GOODS = 1
const SHOP = 2
const ARTICLE = 3

const exists: Record<number, (id: number) => boolean> = {
  [GOODS]: (id) => store.goods.has(id),
  [SHOP]: (id) => store.merchants.has(id),
  [ARTICLE]: (id) => store.articles.has(id),
}

export function isMarked(user: User | null, type: number, targetId: number) {
  return store.favourites.some(
    (mark) => mark.userId === user?.id && mark.type === type && mark.targetId === targetId,
  )
}

function markOf(userId: number, fields: { type: unknown; target_id: unknown }, at: number): Mark {
  const type = Number(fields.type)
  const targetId = Number(fields.target_id)
  if (!exists[type]?.(targetId)) refuse('内容不存在')
  return { userId, type, targetId, at }
}

const isSame = (a: Mark) => (b: Mark) =>
  a.userId === b.userId && a.type === b.type && a.targetId === b.targetId

/** Marks if it is not yet marked, else takes the mark away. Gives the change in number. */
export function toggle(marks: Mark[], mark: Mark) {
  const at = marks.findIndex(isSame(mark))
  if (at < 0) return (marks.unshift(mark), 1)
  marks.splice(at, 1)
  return -1
}

function rowOf({ type, targetId }: Mark, now: number): MarkedRow {
  if (type === SHOP) {
    const { name, logo, summary } = store.merchants.get(targetId)!
    return { target_id: targetId, target_name: name, merchant: { logo, summary, tp: 0 } }
  }
  const goods = store.goods.get(targetId)!
  return {
    target_id: targetId,
    target_name: goods.name,
    goods: {
      id: goods.id,
      image_url: sized(goods.image, 300, 300),
      price: yuan(shownPrice(goods, now)),
      merchant_id: goods.merchantId,
      ship_method: goods.shipMethod,
    },
  }
}

function listed(
  marks: Mark[],
  { id }: User,
  fields: { type: unknown; page: unknown; limit?: unknown },
  now: number,
) {
  const type = Number(fields.type) === SHOP ? SHOP : GOODS
  const own = marks.filter((mark) => mark.userId === id && mark.type === type)
  return { list: pageOf(own, fields, 15).map((mark) => rowOf(mark, now)) }
}

function without(marks: Mark[], { id }: User, fields: { type: unknown; target_id: unknown }) {
  const ids = String(fields.target_id).split(',').map(Number)
  return marks.filter(
    (mark) => mark.userId !== id || mark.type !== Number(fields.type) || !ids.includes(mark.targetId),
  )
}

/** Favourites and the footprint. */
export const marks: Handlers = {
  'user.collection'(fields, call) {
    const mark = markOf(call.member().id, fields, call.now)
    const change = toggle(store.favourites, mark)
    const article = mark.type === ARTICLE && store.articles.get(mark.targetId)
    if (article) article.collections += change
  },
  'user.collectionlist': (fields, call) => listed(store.favourites, call.member(), fields, call.now),
  'user.batchuncollection'(fields, call) {
    store.favourites = without(store.favourites, call.member(), fields)
  },

  'user.addbrowsing'(fields, { user, now }) {
    const mark = markOf(user?.id ?? 0, fields, now)
    if (mark.type === ARTICLE) store.articles.get(mark.targetId)!.views++
    // Guests look around too; only a user's steps are kept.
    if (user) store.footprint = [mark, ...store.footprint.filter((one) => !isSame(mark)(one))]
  },
  'user.browsing': (fields, call) => listed(store.footprint, call.member(), fields, call.now),
  'user.delbrowsing'(fields, call) {
    store.footprint = without(store.footprint, call.member(), fields)
  },

  'user.like'(fields, call) {
    // Articles are type 1 here.
    if (Number(fields.type) !== 1) refuse('内容不存在')
    const mark = markOf(call.member().id, { ...fields, type: ARTICLE }, call.now)
    store.articles.get(mark.targetId)!.likes += toggle(store.likes, mark)
  },
}
