import { regionName, findRegion, regionTree } from '../../src/domain/region'
import rows from '../../src/domain/regions.json' with { type: 'json' }

const tree = regionTree(rows)

/** "北京市-北京市-东城区"; empty if no district has this id. */
export function areaName(id: number): string {
  const path = findRegion(tree, id)
  return path ? regionName(tree, path) : ''
}

/** First two digits of the district ids in Tibet, Xinjiang, Taiwan, Hong Kong and Macau. */
const REMOTE = ['54', '65', '71', '81', '82']

export const isRemote = (areaId: number) => REMOTE.includes(String(areaId).slice(0, 2))
