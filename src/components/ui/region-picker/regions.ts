import { regionTree, type Province } from '@/domain/region'
import address from '@/domain/regions.json?url'
import { http, parseJson } from '@/kit/http'

let tree: Promise<Province[] | null> | null = null

async function fetchTree() {
  const reply = await http(address, { repeats: true })
  const rows = reply?.status === 200 ? parseJson(reply.text) : undefined
  // The next call tries again.
  if (!rows) tree = null
  return rows ? regionTree(rows) : null
}

/** Resolves to null if the regions could not be loaded. Once loaded, they are reused. */
export function loadRegions() {
  return (tree ??= fetchTree())
}
