import type { Listed } from '@/contract/method'

/** The rows of a list that may travel as a record with the keys "0", "1", …, or not at all. */
export const listed = <Row>(list: Listed<Row> | null | undefined): Row[] => Object.values(list ?? {})
