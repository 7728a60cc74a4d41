import { api } from '@/config/api'
import { boostCard, dateLabel, listCards, saleCard, type TopicCard } from '@/domain/topic/cards'
import type { TopicGoods } from './topic'

/** A row of cards. A sale has one row for each day, with the date as its label. */
export interface TopicRow {
  label: string
  cards: TopicCard[]
}

const oneRow = (cards: TopicCard[]): TopicRow[] => [{ label: '', cards }]

/** Resolves to false if the rows could not be loaded. */
export async function fetchTopicRows(
  goods: TopicGoods,
  price: keyof typeof listCards = 'alone',
): Promise<{ data: TopicRow[] } | false> {
  if (goods.from === 'boosts') {
    const reply = await api.helpingactivities_goods_index({ page: 1, limit: goods.limit })
    return reply && { data: oneRow(reply.data.map(boostCard)) }
  }
  if (goods.from === 'sale') {
    const reply = await api.group_getlist({ type: 4 })
    if (!reply) return false
    const days = Object.entries(reply.data)
    return { data: days.map(([date, rows]) => ({ label: dateLabel(date), cards: rows.map(saleCard) })) }
  }
  const where = goods.from === 'teams' ? ({ group_buy: 1 } as const) : { location_id: goods.place }
  const reply = await api.goods_getlist({ page: 1, limit: goods.limit, where })
  return reply && { data: oneRow(reply.data.list.map(listCards[price])) }
}
