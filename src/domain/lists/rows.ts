import type { Listed } from '@/contract/method'

/** Rows of a list that the server may send as a record with the keys "0", "1", …, or leave out. */
export const toRows = <Row>(list: Listed<Row> | null | undefined): Row[] => Object.values(list ?? {})

type RowOf<List> = List extends readonly (infer Row)[] ? Row : never

/** Resolves to the reply with its rows: an empty list if the reply has none. */
export async function withRows<Reply extends { data?: readonly unknown[] }>(request: Promise<Reply | false>) {
  const reply = await request
  return reply && { ...reply, data: (reply.data ?? []) as RowOf<Reply['data']>[] }
}
