/**
 * Regions of postal addresses: provinces, their cities and their districts. The value of a district is the region id of
 * an address. The data are in regions.json, which the app loads separately from its code.
 */
interface District {
  label: string
  value: number
}
interface City extends District {
  children: District[]
}
export interface Province extends District {
  children: City[]
}

/** Indexes in the tree: province, city, district. */
export type RegionPath = [number, number, number]

type Row<Children = never> = [value: number, label: string, children: Children[]]
type DistrictRow = [value: number, label: string]

export function regionTree(rows: unknown): Province[] {
  return (rows as Row<Row<DistrictRow>>[]).map(([value, label, cities]) => ({
    value,
    label,
    children: cities.map(([value, label, districts]) => ({
      value,
      label,
      children: districts.map(([value, label]) => ({ value, label })),
    })),
  }))
}

export function findRegion(tree: Province[], id: number | string): RegionPath | null {
  const value = Number(id)
  for (const [province, { children: cities }] of tree.entries()) {
    for (const [city, { children: districts }] of cities.entries()) {
      const district = districts.findIndex((one) => one.value === value)
      if (district >= 0) return [province, city, district]
    }
  }
  return null
}

/** Full name as in addresses: "北京市-北京市-东城区". */
export function regionName(tree: Province[], path: RegionPath) {
  const province = tree[path[0]]!
  const city = province.children[path[1]]!
  return [province.label, city.label, city.children[path[2]]!.label].join('-')
}

/** First entry of most cities. It names no particular district. */
const NO_DISTRICT = '市辖区'

/**
 * Returns the selection after the wheels have moved. A new province starts with its first city, a new city with its
 * first real district.
 */
export function selectionAfterScroll(tree: Province[], from: RegionPath, to: RegionPath): RegionPath {
  const [province, city] = to
  if (province === from[0] && city === from[1]) return to
  const first = province === from[0] ? city : 0
  const districts = tree[province]!.children[first]!.children
  const district = districts.findIndex(({ label }) => label !== NO_DISTRICT)
  return [province, first, Math.max(0, district)]
}
