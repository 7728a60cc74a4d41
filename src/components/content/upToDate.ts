import { events } from '@/config/events'

/**
 * Films and stories of a list are liked and deleted on other pages: until the way that is given back is taken, the list
 * learns of it. Rooms on air may stand between them.
 */
export function keepUpToDate<Row extends object>(list: { rows: Row[] }) {
  const isOf = (id: number) => (row: Row) => 'on_shelf' in row && 'id' in row && row.id === id
  const stops = [
    events.on('personalHome', ({ id }) => {
      const isGone = isOf(id)
      list.rows = list.rows.filter((row) => !isGone(row))
    }),
    events.on('contentLiked', (liked) => {
      Object.assign(list.rows.find(isOf(liked.id)) ?? {}, liked)
    }),
  ]
  return () => stops.forEach((stop) => stop())
}
