import type { Listed } from '@/contract/method'

/** The rows of a list that may travel as a record with the keys "0", "1", …, or not at all. */
export const toRows = <Row>(list: Listed<Row> | null | undefined): Row[] => Object.values(list ?? {})

type RowOf<List> = List extends readonly (infer Row)[] ? Row : never

/** A reply with its rows, also where there are none to tell of. */
export async function withRows<Reply extends { data?: readonly unknown[] }>(asked: Promise<Reply | false>) {
  const reply = await asked
  return reply && { ...reply, data: (reply.data ?? []) as RowOf<Reply['data']>[] }
}
