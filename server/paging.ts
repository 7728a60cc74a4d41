const MAX_PAGE_SIZE = 1000

/** `page` begins at 1. */
export function pageOf<Row>(
  rows: Row[],
  fields: { page?: unknown; limit?: unknown },
  defaultLimit = 20,
): Row[] {
  const limit = Math.min(MAX_PAGE_SIZE, Math.max(1, Math.floor(Number(fields.limit)) || defaultLimit))
  const page = Math.max(1, Math.floor(Number(fields.page)) || 1)
  return rows.slice((page - 1) * limit, page * limit)
}

/** For lists that begin with the latest record. */
export const latestFirst = (one: { at: number }, other: { at: number }) => other.at - one.at
