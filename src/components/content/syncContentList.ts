import { events } from '@/config/events'

/** Updates `list` when the user likes, unlikes or deletes one of its contents. Returns a function that stops this. */
export function syncContentList<Row extends object>(list: { rows: Row[] }) {
  const hasId = (id: number) => (row: Row) => 'on_shelf' in row && 'id' in row && row.id === id
  const stops = [
    events.on('personalHome', ({ id }) => {
      const isDeleted = hasId(id)
      list.rows = list.rows.filter((row) => !isDeleted(row))
    }),
    events.on('contentLiked', (liked) => {
      Object.assign(list.rows.find(hasId(liked.id)) ?? {}, liked)
    }),
  ]
  return () => stops.forEach((stop) => stop())
}
