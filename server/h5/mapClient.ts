/** Script of the map page, on which the user picks a place. */

interface Place {
  name: string
  address: string
  x: number
  y: number
}

interface MapData {
  corner: { lat: number; lng: number }
  step: { lat: number; lng: number }
  width: number
  height: number
  region: object
  places: Place[]
}

const app = document.documentElement.dataset.app!
const byId = <Kind extends HTMLElement = HTMLElement>(id: string) => document.getElementById(id) as Kind
const mapData = JSON.parse(byId('ground').textContent) as MapData
const [view, land, me, resultList, searchField] = [
  byId('view'),
  document.getElementById('land') as unknown as SVGSVGElement,
  byId('me'),
  byId('found'),
  byId<HTMLInputElement>('word'),
]

/** Pixels per metre. */
const SCALE = 0.42
const MAX_ROWS = 12
/** Within this distance in metres, a spot counts as the place itself. */
const MAX_PLACE_DISTANCE = 40

/** Middle of the view, in metres from the upper left corner of the map. */
let middle = { x: mapData.places[0]!.x, y: mapData.places[0]!.y }
let chosen: Place = mapData.places[0]!

const send = (cmd: string, fields: object = {}) =>
  window.parent.postMessage({ platform: 'vomo-map', cmd, ...fields }, app)

const distanceToMiddle = ({ x, y }: { x: number; y: number }) => Math.hypot(x - middle.x, y - middle.y)

function draw() {
  const { clientWidth, clientHeight } = view
  const shift = ({ x, y }: { x: number; y: number }) =>
    `translate(${x * SCALE + clientWidth / 2}px, ${y * SCALE + clientHeight / 2}px)`
  land.style.transform = shift({ x: -middle.x, y: -middle.y })
  const [x, y] = [Number(me.dataset.x), Number(me.dataset.y)]
  me.style.transform = shift({ x: x - middle.x, y: y - middle.y })
}

function goTo({ x, y }: { x: number; y: number }) {
  middle = {
    x: Math.min(mapData.width, Math.max(0, x)),
    y: Math.min(mapData.height, Math.max(0, y)),
  }
  draw()
}

/** All places by their distance from the middle. If none is close, the middle itself comes first. */
function nearbyPlaces(): Place[] {
  const sorted = [...mapData.places].sort((one, other) => distanceToMiddle(one) - distanceToMiddle(other))
  const [next] = sorted
  if (distanceToMiddle(next!) < MAX_PLACE_DISTANCE) return sorted
  return [{ name: `${next!.name}附近`, address: next!.address.replace(/ .*/, ''), ...middle }, ...sorted]
}

function showPlaces(rows: Place[]) {
  const marks = rows.slice(0, MAX_ROWS).map((place) => {
    const row = document.createElement('li')
    const button = document.createElement('button')
    button.type = 'button'
    button.setAttribute('role', 'radio')
    button.setAttribute('aria-checked', String(place === chosen))
    const name = document.createElement('b')
    name.textContent = place.name
    const note = document.createElement('span')
    const metres = Math.round(distanceToMiddle(place))
    note.textContent = metres < MAX_PLACE_DISTANCE ? place.address : `${metres} 米 · ${place.address}`
    button.append(name, note)
    button.addEventListener('click', () => choosePlace(place))
    row.append(button)
    return row
  })
  resultList.replaceChildren(...marks)
  const confirm = byId<HTMLButtonElement>('confirm')
  confirm.disabled = !rows.length
  confirm.classList.toggle('off', !rows.length)
}

function choosePlace(place: Place) {
  hasMoved = true
  chosen = place
  land.classList.add('glides')
  goTo(place)
  const rows = nearbyPlaces()
  showPlaces([place, ...rows.filter((one) => one !== place && one.name !== place.name)])
  resultList.scrollTop = 0
  searchField.value = ''
  searchField.blur()
}

/** Lists the places that match the search text or, without one, those nearby. */
function updateList() {
  const wanted = searchField.value.trim()
  const rows = wanted
    ? mapData.places.filter(({ name, address }) => `${name}${address}`.includes(wanted))
    : nearbyPlaces()
  if (rows[0]) chosen = rows[0]
  showPlaces(rows)
  if (rows.length) return
  const none = document.createElement('li')
  none.textContent = '没有找到这个地方'
  resultList.append(none)
}

/** Set when the user moves the map, searches or chooses a place: a late position of the phone must not move it then. */
let hasMoved = false

// ---- Dragging ----

let lastPointer: { x: number; y: number } | null = null
view.addEventListener('pointerdown', (event) => {
  if ((event.target as Element).closest('button')) return
  view.setPointerCapture(event.pointerId)
  land.classList.remove('glides')
  lastPointer = { x: event.clientX, y: event.clientY }
  view.classList.add('moves')
  hasMoved = true
  searchField.value = ''
})
view.addEventListener('pointermove', ({ clientX: x, clientY: y }) => {
  if (!lastPointer) return
  goTo({ x: middle.x - (x - lastPointer.x) / SCALE, y: middle.y - (y - lastPointer.y) / SCALE })
  lastPointer = { x, y }
})
const endDrag = () => {
  if (!lastPointer) return
  lastPointer = null
  view.classList.remove('moves')
  updateList()
}
view.addEventListener('pointerup', endDrag)
view.addEventListener('pointercancel', endDrag)
window.addEventListener('resize', draw)

// ---- Search ----

searchField.addEventListener('input', () => {
  hasMoved = true
  updateList()
})
searchField.form!.addEventListener('submit', (event) => {
  event.preventDefault()
  resultList.querySelector('button')?.click()
})

byId('leave').addEventListener('click', () => send('goback'))
byId('locate').addEventListener('click', () => {
  hasMoved = false
  searchField.value = ''
  send('getLocation')
})
byId('confirm').addEventListener('click', () => {
  const { name, address, x, y } = chosen
  const { corner, step, region } = mapData
  const location = {
    lat: Number((corner.lat + step.lat * y).toFixed(6)),
    lng: Number((corner.lng + step.lng * x).toFixed(6)),
  }
  send('locationPicker', { data: { title: `${address} ${name}`, location, ad_info: region } })
})

window.addEventListener('message', ({ source, origin, data }: MessageEvent) => {
  if (source !== window.parent || origin !== app || data.platform !== 'vomo' || data.cmd !== 'setLocation')
    return
  const x = (data.longitude - mapData.corner.lng) / mapData.step.lng
  const y = (data.latitude - mapData.corner.lat) / mapData.step.lat
  // If the phone is outside of the map, the view stays as it is.
  if (x < 0 || y < 0 || x > mapData.width || y > mapData.height) return
  Object.assign(me.dataset, { x, y })
  me.hidden = false
  draw()
  if (hasMoved) return
  land.classList.add('glides')
  goTo({ x, y })
  updateList()
})

// The user may have typed something before this script had loaded.
hasMoved = Boolean(searchField.value)
draw()
updateList()
send('getLocation')

export {}
