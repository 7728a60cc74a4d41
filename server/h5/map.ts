import { toCoordinates, type Spot } from '../town/coordinates'
import { places } from '../town/places'
import { streets } from '../town/streets'

/** The area of the town that the map shows, in metres. Its upper left corner is counted from the garden's gate. */
const land = { west: -1300, north: 1500, width: 4100, height: 3500 }

const at = ([east, north]: Spot) => `${Math.round(east - land.west)} ${Math.round(land.north - north)}`
const line = (spots: Spot[]) => `M${spots.map(at).join('L')}`

function extendStreet(spots: Spot[]): Spot[] {
  const extrapolate = ([x, y]: Spot, [u, v]: Spot): Spot => [x + (x - u) * 0.9, y + (y - v) * 0.9]
  return [extrapolate(spots[0]!, spots[1]!), ...spots, extrapolate(spots.at(-1)!, spots.at(-2)!)]
}

const parks: Spot[][] = [
  [
    [-20, 330],
    [440, 340],
    [440, -240],
    [-10, -270],
  ],
  [
    [1760, 890],
    [1760, 510],
    [1560, 520],
    [1320, 900],
  ],
]

const river: Spot[] = [
  [2500, 1500],
  [2420, 700],
  [2330, 0],
  [2290, -700],
  [2240, -1300],
  [2350, -2000],
]

function drawHouses() {
  const drawn: string[] = []
  for (const { spots } of streets)
    spots.slice(1).forEach((to, nth) => {
      const from = spots[nth]!
      const length = Math.hypot(to[0] - from[0], to[1] - from[1])
      const [dx, dy] = [(to[0] - from[0]) / length, (to[1] - from[1]) / length]
      for (let along = 80, n = nth; along < length - 80; along += 74 + ((n * 37) % 40), n++) {
        const side = n % 2 ? 62 : -62
        const spot: Spot = [from[0] + dx * along - dy * side, from[1] + dy * along + dx * side]
        const [width, height] = [38 + ((n * 17) % 22), 34 + ((n * 29) % 24)]
        const turn = (Math.atan2(-dy, dx) * 180) / Math.PI
        drawn.push(
          `<rect x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}" rx="4" transform="translate(${at(spot)})rotate(${turn.toFixed(1)})"/>`,
        )
      }
    })
  return drawn.join('')
}

/** Position of a street's name between two crossings: in the middle, unless the name of a place is there. */
function findNamePosition([x, y]: Spot, [u, v]: Spot) {
  const spots = [0.5, 0.3, 0.7].map((part): Spot => [x + (u - x) * part, y + (v - y) * part])
  return spots.find(([east, north]) =>
    places.every(
      ({ name, spot }) => Math.abs(spot[0] - east) > 45 + 15 * name.length || Math.abs(spot[1] - north) > 90,
    ),
  )
}

function drawMap() {
  const ways = streets.map(({ spots }) => `<path d="${line(extendStreet(spots))}"/>`).join('')
  const names = streets.flatMap(({ name, spots }) =>
    spots.slice(1).flatMap((to, nth) => {
      const from = spots[nth]!
      const spot = findNamePosition(from, to)
      if (!spot) return []
      const isUpright = Math.abs(to[1] - from[1]) > Math.abs(to[0] - from[0])
      const [x, y] = at(spot).split(' ').map(Number)
      // Names of streets from north to south are written from top to bottom.
      return isUpright
        ? [...name].map((sign, row) => `<text x="${x}" y="${y! + (row - 1) * 28 + 8}">${sign}</text>`)
        : [`<text x="${x}" y="${y! + 8}">${name}</text>`]
    }),
  )
  const named = places.map(
    ({ name, spot }) =>
      `<g transform="translate(${at(spot)})"><circle r="9"/><text y="38">${name}</text></g>`,
  )
  return `<svg id="land" viewBox="0 0 ${land.width} ${land.height}" aria-hidden="true">
    <path class="river" d="${line(river)}"/>
    <g class="houses">${drawHouses()}</g>
    <g class="parks">${parks.map((spots) => `<path d="${line(spots)}Z"/>`).join('')}</g>
    <g class="kerbs">${ways}</g><g class="ways">${ways}</g>
    <g class="names">${names.join('')}</g><g class="places">${named.join('')}</g>
  </svg>`
}

/** Data for the script of the page. `corner`: the upper left one. `step`: degrees per metre. */
function mapData() {
  const corner = toCoordinates([land.west, land.north])
  const next = toCoordinates([land.west + 1, land.north - 1])
  return {
    corner,
    step: { lat: next.lat - corner.lat, lng: next.lng - corner.lng },
    width: land.width,
    height: land.height,
    region: { province: '上海市', city: '上海市', district: '徐汇区' },
    places: places.map(({ name, address, spot: [east, north] }) => ({
      name,
      address,
      x: east - land.west,
      y: land.north - north,
    })),
  }
}

/** Page on which the user picks the delivery address of a meal. */
export const mapBody = () => `<div class="map-page">
  <form class="seek" role="search">
    <input id="word" type="search" placeholder="搜索小区、写字楼、学校" aria-label="搜索地点" />
    <button type="button" id="leave">取消</button>
  </form>
  <div id="view" aria-label="地图">
    ${drawMap()}
    <i id="me" hidden></i><i id="pin"></i>
    <button id="locate" aria-label="我的位置"></button>
  </div>
  <ul id="found" role="radiogroup" aria-label="附近地点"></ul>
  <button id="confirm" class="btn wide">确认地址</button>
</div>
<script type="application/json" id="ground">${JSON.stringify(mapData())}</script>`
