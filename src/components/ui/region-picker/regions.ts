import { regionTree, type Province } from '@/domain/region'
import address from '@/domain/regions.json?url'
import { http, parseJson } from '@/kit/http'

let tree: Promise<Province[] | null> | null = null

async function fetchTree() {
  const reply = await http(address)
  const rows = reply?.status === 200 ? parseJson(reply.text) : undefined
  // The next one who asks tries again.
  if (!rows) tree = null
  return rows ? regionTree(rows) : null
}

/** The region tree, fetched once and only when somebody needs it; null while it cannot be had. */
export function loadRegions() {
  return (tree ??= fetchTree())
}
