import { regionName, findRegion, regionTree } from '../../src/domain/region'
import rows from '../../src/domain/regions.json' with { type: 'json' }

const tree = regionTree(rows)

/** "北京市-北京市-东城区", or nothing for an id that no district has. */
export function areaName(id: number): string {
  const path = findRegion(tree, id)
  return path ? regionName(tree, path) : ''
}

/** Tibet, Xinjiang, Hong Kong, Macau and Taiwan by the first digits of a district's id. */
const REMOTE = ['54', '65', '71', '81', '82']

export const isRemote = (areaId: number) => REMOTE.includes(String(areaId).slice(0, 2))
