import { regionName, findRegion, regionTree } from '../../src/domain/region'
import rows from '../../src/domain/regions.json' with { type: 'json' }

const tree = regionTree(rows)

/** "北京市-北京市-东城区"; empty if no district has this id. */
export function areaName(id: number): string {
  const path = findRegion(tree, id)
  return path ? regionName(tree, path) : ''
}

/** Ids of Tibet, Xinjiang, Taiwan, Hong Kong and Macau. */
const REMOTE = [540000, 650000, 710000, 810000, 820000]

export function isRemote(areaId: number) {
  const [province] = findRegion(tree, areaId) ?? []
  return province !== undefined && REMOTE.includes(tree[province]!.value)
}
