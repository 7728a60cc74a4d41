/*
 * Turns a scene into the markup of one SVG picture: a painting, things on a ground, or things in a
 * room. The pose comes first, because the frame, the ground and the placing depend on it. Things
 * are drawn at their own size around the first one, put in a box if the scene is packed, and then
 * scaled together until their bounds fit the frame. The brush carries the current print from one
 * step to the next, so the order of calls matters. Later markup covers earlier markup, so strings
 * are joined from back to front.
 */
import { Brush, n, oval, spots } from './brush'
import { painted } from './drawn'
import { grounds, isDark } from './grounds'
import { prints } from './patterns'
import type { Scene } from './scene'
import { settings } from './settings'
import { shades } from './shades'
import { things as known, type Pose } from './things'
import { at, grain } from './things/parts'
import type { Thing } from './things/thing'

/** Where things stand: their middle and foot, and the room they may fill, all as shares of the picture. */
export interface Frame {
  /**
   * The middle of the group is counted from the left edge, but its foot from the lower edge
   * upwards. In a picture 600 high, a foot of 0.17 lies at y 498, and a negative foot lies below
   * the picture.
   */
  x: number
  foot: number
  width: number
  height: number
}

const INNER = { x: 0.5, foot: 0.17, width: 0.7, height: 0.59 }

/** Where the wall meets the table; what is seen from higher above has more table. */
const horizonOf = (pose: Pose) => (pose === 'served' ? 0.43 : 0.7)

/**
 * One pose speaks for the whole scene: a served thing wins, then a standing one, then the pose of
 * the first thing. Without things the result is 'stands', or 'lies' if the scene is packed. A name
 * that is not in `known` throws here.
 */
export function poseOf({ things, extras }: Scene): Pose {
  const poses = things.map(({ name }) => known[name]!.pose)
  // What doesn't stand by itself is packed flat.
  if (extras.has('packed')) return poses[0] === 'stands' || poses[0] === 'served' ? 'stands' : 'lies'
  if (poses.includes('served')) return 'served'
  return poses.includes('stands') ? 'stands' : (poses[0] ?? 'stands')
}

/**
 * The first test that matches wins, so the order is a ranking: a portrait ignores all extras, and
 * 'raised' beats 'near'.
 */
function frameOf(scene: Scene): Frame {
  const { extras, things } = scene
  const pose = poseOf(scene)
  const isFlat = pose === 'lies' || pose === 'wall'
  if (pose === 'portrait') return { x: 0.5, foot: -0.02, width: 0.94, height: 0.92 }
  if (extras.has('alone')) return { x: 0.48, foot: 0.05, width: 0.9, height: 0.9 }
  if (extras.has('round')) return { x: 0.5, foot: isFlat ? 0.18 : 0.2, width: 0.66, height: 0.62 }
  if (pose === 'served') return { x: 0.5, foot: extras.has('raised') ? 0.26 : 0.17, width: 0.86, height: 0.6 }
  if (extras.has('raised')) return { x: 0.5, foot: pose === 'hangs' ? 0.34 : 0.28, width: 0.66, height: 0.54 }
  if (extras.has('near')) return { x: 0.5, foot: isFlat ? 0.1 : 0.09, width: 0.84, height: 0.8 }
  if (isFlat) return { x: 0.5, foot: 0.18, width: 0.68, height: 0.64 }
  if (pose === 'hangs') return { x: 0.5, foot: 0.2, width: 0.62, height: 0.64 }
  return things.length > 1 ? { ...INNER, foot: 0.15, width: 0.76 } : INNER
}

/**
 * Offsets are in the units of the first thing's drawing, measured from its middle and foot. A
 * negative y is higher up, which means further back.
 */
interface Piece {
  thing: Thing
  body: string
  x: number
  y: number
  scale: number
}

/** Things beside the first one: smaller ones before it to the right, larger ones behind it to the left. */
function grouped(scene: Scene, b: Brush): Piece[] {
  const main = known[scene.things[0]!.name]!
  const size = ({ wide, tall }: Thing) => Math.max(wide, tall * 0.8)
  // These edges move outwards as things are added, so the pieces have to be placed in the order of
  // the scene.
  let right = main.wide / 2
  let left = -main.wide / 2
  return scene.things.map(({ name, tone, print }, index) => {
    const thing = known[name]!
    // The brush is shared, so the print is set before each drawing and cleared for things without
    // one. Otherwise the print of the previous thing would stay.
    b.print = print ? prints[print] : undefined
    const drawn = thing.draw(b, shades(tone), tone)
    const body = thing.outline ? b.resting(drawn, thing.outline, thing.pose === 'lies' ? 3.5 : 9) : drawn
    if (!index) return { thing, body, x: 0, y: 0, scale: 1 }
    // A thing a quarter the size of the first is enlarged by 1.41 and ends up at about 0.35 of it.
    // One four times as large shrinks by 0.57 and ends up at about 2.3.
    const ratio = size(thing) / size(main)
    // Small things would get lost at their true size, large ones take the picture over.
    const scale = ratio ** (ratio < 1 ? -0.25 : -0.4)
    const wide = thing.wide * scale
    if (ratio > 1) {
      const x = left - wide * 0.3
      left = x - wide / 2
      return { thing, body, x, y: -main.wide * 0.06, scale }
    }
    // Odd places extend the row to the right, overlapping it by 14% of their width. Even places go
    // back before the row, lower down, and leave the edge where it is.
    const isSecond = index % 2 === 0
    const x = isSecond ? right - wide * 1.02 : right + wide * 0.36
    if (!isSecond) right = x + wide / 2
    return { thing, body, x, y: main.wide * (isSecond ? 0.13 : 0.05), scale }
  })
}

const boundsOf = (pieces: Piece[]) => {
  const edges = pieces.map(({ thing, x, y, scale }) => ({
    left: x - (thing.wide * scale) / 2,
    right: x + (thing.wide * scale) / 2,
    top: y - thing.tall * scale,
    foot: y,
  }))
  return {
    left: Math.min(...edges.map(({ left }) => left)),
    right: Math.max(...edges.map(({ right }) => right)),
    top: Math.min(...edges.map(({ top }) => top)),
    foot: Math.max(...edges.map(({ foot }) => foot)),
  }
}

/** A dark line where a thing touches the table, and the soft shadow it throws away from the window. */
function shadow(b: Brush, { wide, isFlat, feet }: Thing, isOnDark: boolean): string {
  const colour = isOnDark ? '#000' : '#3c3024'
  // Each foot gets the shadow of a cup of its own width. The cup itself must have no feet, or this
  // call would repeat without end.
  if (feet) return spots(feet, (x, width) => at(x, 0, shadow(b, { ...known.cup!, wide: width }, isOnDark)))
  if (isFlat) {
    const [left, right] = [n(wide * -0.47), n(wide * 0.47)]
    return (
      b.soft(`M${left} -2H${right}l${n(wide * 0.1)} 4H${n(wide * -0.38)}z`, colour, wide * 0.05, 0.2) +
      b.soft(`M${left} -2H${right}v2H${left}z`, colour, 2.4, 0.4)
    )
  }
  return (
    b.flat(
      oval(wide * 0.13, wide * 0.01, wide * 0.62, wide * 0.085),
      b.radial([`${colour} 0 .34`, `${colour} .5 .16`, `${colour} 1 0`]),
    ) +
    b.flat(
      oval(wide * 0.02, wide * 0.004, wide * 0.4, wide * 0.045),
      b.radial([`${colour} 0 .5`, `${colour} .6 .28`, `${colour} 1 0`]),
    )
  )
}

/** The shop's box: kraft with its grain, paper round what lies in it. */
function packed(b: Brush, pieces: Piece[], pose: Pose): Piece[] {
  const { left, right, top } = boundsOf(pieces)
  const kraft = shades('kraft')
  const paper = shades('paper')
  const content = pieces.map(({ body, x, y, scale }) => at(x, y, body, scale)).join('')
  const [middle, width, tall] = [(left + right) / 2, right - left, -top]
  if (pose === 'lies') {
    const [w, h] = [width / 2 + 22, tall + 44]
    // The tray is centred on half its height, so a factor of 1 spans from -h to 0, and 0.94 leaves
    // an even share free as a rim.
    const tray = (k: number) =>
      `M${-w * k} ${-h / 2 - (h / 2) * k}H${w * k}V${-h / 2 + (h / 2) * k}H${-w * k}z`
    const folds = `M${-w} ${-h * 0.8}L${-w * 0.3} ${-h * 0.9}L${w * 0.2} ${-h * 0.78}L${w} ${-h * 0.92}M${-w} ${-h * 0.2}L${-w * 0.2} ${-h * 0.08}L${w * 0.4} ${-h * 0.2}L${w} ${-h * 0.1}`
    const body =
      at(
        w * 0.42,
        -h * 0.16,
        b.resting(b.solid(tray(1), kraft, 6, 0), tray(1)) +
          grain(0, -h / 2, Math.min(w, h) * 0.4, kraft.deep),
        0.98,
        9,
      ) +
      b.resting(b.solid(tray(1), kraft, 5, 0), tray(1)) +
      b.flat(tray(0.94), b.linear([paper.dark, paper.main, '#fff'], 0.7, 1)) +
      b.line(folds, paper.dark, 2.4, 0.7) +
      at(-middle, -22, content)
    // The size is larger than the tray because the turned second tray sticks out to the right.
    // Bounds are taken from these numbers and not from the drawing, and the shift to the left
    // centres both trays.
    return [
      {
        thing: { ...known.badge!, wide: w * 2.9, tall: h * 1.24 },
        body: at(-w * 0.2, -h * 0.02, body),
        x: 0,
        y: 0,
        scale: 1,
      },
    ]
  }
  const w = width / 2 + 18
  // The front wall hides the lower part of the content. For content 164 wide and 200 tall, w is
  // 100, the front is 90 rather than 92, and the lid adds 55.8 above it.
  const front = Math.min(tall * 0.46, w * 0.9)
  const lid = front * 0.62
  const step = w / 5
  const crumpled = Array.from(
    { length: 9 },
    (_, at) => `L${n(-w + (at + 1) * step)} ${n(-front + (at % 2 ? -12 : 4) - (at % 3) * 4)}`,
  ).join('')
  // Painted from back to front: lid, dark inside, content, paper, front wall. The content stands
  // at 24% of the front's height, so the wall covers its foot.
  const body =
    b.solid(`M${-w} ${-front - lid}H${w}V${-front}H${-w}z`, kraft, 6, 0) +
    b.flat(`M${-w} ${-front}L${-w + 10} ${-front - 16}H${w - 10}L${w} ${-front}z`, kraft.deep) +
    at(-middle, -front * 0.24, content) +
    b.solid(`M${-w + 2} ${-front + 6}V${-front - 10}${crumpled}L${w - 2} ${-front + 6}z`, paper, 5, 0) +
    b.solid(`M${-w} ${-front}H${w}V0H${-w}z`, kraft, 8, 0) +
    b.line(`M${-w} ${-front}H${w}`, kraft.light, 1.6) +
    grain(0, -front / 2, front * 0.46, kraft.deep)
  return [
    {
      thing: { ...known.parcel!, wide: w * 2, tall: Math.max(front + lid, front * 0.24 + tall) },
      body,
      x: 0,
      y: 0,
      scale: 1,
    },
  ]
}

/** The scene's things in their frame, with their shadows. */
export function drawThings(scene: Scene, frame: Frame) {
  // The steps below need a first thing, and the bounds of an empty list would be infinite.
  if (!scene.things.length) return ''
  const { width, height, extras } = scene
  // What has just been unpacked doesn't burn yet.
  const b = new Brush('t', !extras.has('packed'))
  const pose = poseOf(scene)
  const loose = grouped(scene, b)
  const pieces = extras.has('packed') ? packed(b, loose, pose) : loose
  const { left, right, top, foot } = boundsOf(pieces)
  const [wide, tall] = [right - left, foot - top]
  if (extras.has('detail')) {
    // So near that the thing fills the picture, its upper left towards the middle.
    const scale = Math.max(
      (width * 1.1) / wide,
      (height * 1.15) / tall,
      Math.min((width * 1.7) / wide, (height * 1.7) / tall),
    )
    const body = b.done(pieces.map((piece) => at(n(piece.x), n(piece.y), piece.body, piece.scale)).join(''))
    return at(
      n(width / 2 - (left + wide * 0.42) * scale),
      n(height / 2 - (top + tall * 0.42) * scale),
      body,
      scale,
    )
  }
  // The tighter side decides. In a square of 600 with the inner frame, a thing 200 wide and 250
  // tall could grow by 2.1 in width but only by 1.416 in height, so it gets 1.416.
  const scale = Math.min((frame.width * width) / wide, (frame.height * height) / tall)
  const x = frame.x * width - ((left + right) / 2) * scale
  // What is small for its frame stands in its middle when it does not stand on a table.
  const slack = pose === 'stands' || pose === 'served' ? 0 : (frame.height * height - tall * scale) / 2
  // The slack is half of the unused height, so subtracting it centres the group in its frame.
  // Hanging things rise by only 60% of it and stay a little lower.
  const y = height * (1 - frame.foot) - foot * scale - (pose === 'hangs' ? slack * 0.6 : slack)
  const isOnDark = !scene.setting && isDark(scene.ground)
  // A smaller y is further back and is painted first. The copy keeps `pieces` in its own order for
  // the shadows.
  const bodies = [...pieces]
    .sort((a, b) => a.y - b.y)
    .map((piece) => at(n(piece.x), n(piece.y), piece.body, piece.scale))
  const shadows = pieces.map((piece) =>
    at(n(piece.x), n(piece.y), shadow(b, piece.thing, isOnDark), piece.scale),
  )
  const lamp = ['#ffc478 0 .55', '#ffc478 .5 .2', '#ffc478 1 0']
  const reach = (Math.min(width, height) * 0.62) / scale
  const glow = extras.has('glow') ? b.flat(oval(0, (top + foot) / 2, reach, reach), b.radial(lamp)) : ''
  // The group is moved by y and scaled afterwards, so -y / scale is the upper edge of the picture
  // in the group's units.
  const cord = pose === 'hangs' ? b.line(`M0 ${n(top + 2)}V${n(-y / scale)}`, '#6d6256', 1.4) : ''
  // Ground shadows are used only for standing things, and the cord is empty unless the pose is
  // 'hangs'.
  const content = (pose === 'stands' ? shadows.join('') : cord) + bodies.join('')
  return at(n(x), n(y), b.done(glow + content), scale)
}

/** Wall and table, and the light behind the things. */
export function drawGround(scene: Scene) {
  const { ground, extras, width, height } = scene
  if (extras.has('alone')) return ''
  const { wall, table } = grounds[ground]!
  const light = isDark(ground) ? 0.16 : 0.42
  if (extras.has('round'))
    return `<circle cx="${width / 2}" cy="${height / 2}" r="${width / 2}" fill="${wall}"/>`
  const b = new Brush('g')
  const all = `M0 0H${width}V${height}H0z`
  const pose = poseOf(scene)
  const behind = Math.min(width, height)
  const horizon = horizonOf(pose)
  const [x, foot] = [width / 2, height * horizon]
  const parts =
    pose === 'stands' || pose === 'served'
      ? // The table grows lighter towards the viewer, as if the gradient went on below the picture.
        [
          b.flat(
            all,
            b.linear(
              [`${wall} 0`, `${wall} ${horizon}`, `${table} ${horizon + 0.004}`, `${mixed(table, wall)} 1`],
              0,
              1,
            ),
          ),
        ]
      : [b.flat(all, b.linear([wall, table], pose === 'lies' ? 0.8 : 0.25, 1))]
  if (extras.has('moon'))
    parts.push(b.flat(oval(x, height * 0.13 + behind * 0.28, behind * 0.28, behind * 0.28), '#fff', light))
  // The legs end at the horizon. In a square of 600 the curve begins at y 258 and the legs reach
  // down to 420; for served things the horizon is also at 258, which leaves only the curve.
  if (extras.has('arch')) {
    const r = behind * 0.3
    const top = height * 0.13
    parts.push(b.flat(`M${x - r} ${foot}V${top + r}a${r} ${r} 0 0 1 ${r * 2} 0V${foot}z`, '#fff', light))
  }
  if (extras.has('window')) {
    // Each row moves to the right by the lean and each column down by 0.4 of it, so the slanted
    // panes stay in line with each other.
    const pane = (column: number, row: number) => {
      const [w, h, lean] = [behind * 0.17, behind * 0.19, behind * 0.05]
      const [px, py] = [
        width * 0.12 + column * w * 1.1 + row * lean,
        height * 0.07 + row * h * 1.1 + column * lean * 0.4,
      ]
      return `M${n(px)} ${n(py)}l${n(w)} ${n(lean * 0.4)}l${n(lean)} ${n(h)}l${n(-w)} ${n(-lean * 0.4)}z`
    }
    const panes = [0, 1, 2].flatMap((row) => [0, 1, 2].map((column) => pane(column, row)))
    parts.push(b.soft(panes.join(''), '#fff', behind * 0.01, light * 1.2))
  }
  return b.done(parts.join(''))
}

/**
 * Takes the mean of each channel. Both colours must have the form #rrggbb: '#204060' and '#406080'
 * give '#305070', while a short form would give NaN.
 */
function mixed(one: string, other: string) {
  const part = (text: string, at: number) => parseInt(text.slice(at, at + 2), 16)
  return `#${[1, 3, 5]
    .map((at) =>
      Math.round((part(one, at) + part(other, at)) / 2)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`
}

export function picture({ width, height }: Pick<Scene, 'width' | 'height'>, body: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`
}

/**
 * Rooms are drawn in a square of this size, and the `foot` of a setting is measured in the same
 * units from the top.
 */
const ROOM = 600

/** Things at somebody's home, a little aside and not quite straight, as one takes a picture of what has arrived. */
function atHome(scene: Scene) {
  const { foot, draw } = settings[scene.setting!]!
  const { width, height } = scene
  const b = new Brush('s')
  const stands = poseOf(scene) === 'stands'
  const [main] = scene.things
  // Small things look small in a room.
  const size = main
    ? Math.min(1, Math.max(0.62, Math.max(known[main.name]!.wide, known[main.name]!.tall) / 200))
    : 1
  const room = size * (stands ? 0.56 : 0.62) * (scene.extras.has('near') ? 1.5 : 1)
  // A setting's foot of 420 gives 0.27, which puts the things at y 438, a little below that line.
  // Without a foot the frame is centred in the room.
  const frame = { x: 0.48, foot: foot ? 1 - foot / ROOM - 0.03 : 0.5 - room / 2, width: room, height: room }
  const square = { ...scene, width: ROOM, height: ROOM }
  // The square room covers the whole picture and loses what sticks out: at 800 by 600 it grows to
  // 800 by 800 and is cut by 100 above and below.
  return `<svg width="${width}" height="${height}" viewBox="0 0 ${ROOM} ${ROOM}" preserveAspectRatio="xMidYMid slice">${b.done(draw(b))}${drawThings(square, frame)}</svg>`
}

/** A still life: one or a few things on a two-tone ground, or in use at somebody's home. */
export function still(scene: Scene) {
  if (scene.painting) return picture(scene, painted(scene.painting, scene.width, scene.height))
  return picture(scene, scene.setting ? atHome(scene) : drawGround(scene) + drawThings(scene, frameOf(scene)))
}
