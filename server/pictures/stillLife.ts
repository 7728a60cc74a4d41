import { drawRoom } from './backdrops'
import { Brush, n, oval, spots } from './brush'
import { cropPainting } from './drawn'
import { isDark } from './grounds'
import { boundsOf, packThings, type Piece } from './packing'
import { prints } from './patterns'
import type { Scene } from './scene'
import { homePlaces } from './settings'
import { shades } from './shades'
import { things as allThings, type Pose } from './things'
import { at } from './things/parts'
import type { Thing } from './things/thing'

/** Position and maximum size of the things in a picture, as fractions of its width and height. */
export interface Frame {
  x: number
  bottomMargin: number
  width: number
  height: number
}

/** For things in a square. */
export const UPRIGHT: Frame = { x: 0.5, bottomMargin: 0.06, width: 0.88, height: 0.88 }

const INNER = { x: 0.5, bottomMargin: 0.17, width: 0.7, height: 0.59 }

/**
 * Height at which the wall meets the table, as a fraction of the picture. Served dishes are seen from higher above,
 * with more table.
 */
const horizonOf = (pose: Pose) => (pose === 'served' ? 0.43 : 0.7)

export function poseOf({ things, extras }: Scene): Pose {
  const poses = things.map(({ name }) => allThings[name]!.pose)
  // Packed flat if the first thing does not stand by itself.
  if (extras.has('packed')) return poses[0] === 'stands' || poses[0] === 'served' ? 'stands' : 'lies'
  if (poses.includes('served')) return 'served'
  return poses.includes('stands') ? 'stands' : (poses[0] ?? 'stands')
}

function frameOf(scene: Scene): Frame {
  const { extras, things } = scene
  const pose = poseOf(scene)
  const isFlat = pose === 'lies' || pose === 'wall'
  if (pose === 'portrait') return { x: 0.5, bottomMargin: -0.02, width: 0.94, height: 0.92 }
  if (extras.has('alone')) return { x: 0.5, bottomMargin: 0.06, width: 0.9, height: 0.88 }
  if (extras.has('round')) return { x: 0.5, bottomMargin: isFlat ? 0.18 : 0.2, width: 0.66, height: 0.62 }
  if (pose === 'served')
    return { x: 0.5, bottomMargin: extras.has('raised') ? 0.26 : 0.17, width: 0.86, height: 0.6 }
  if (extras.has('raised'))
    return { x: 0.5, bottomMargin: pose === 'hangs' ? 0.34 : 0.28, width: 0.66, height: 0.54 }
  if (extras.has('near')) return { x: 0.5, bottomMargin: isFlat ? 0.1 : 0.09, width: 0.84, height: 0.8 }
  if (isFlat) return { x: 0.5, bottomMargin: 0.18, width: 0.68, height: 0.64 }
  if (pose === 'hangs') return { x: 0.5, bottomMargin: 0.2, width: 0.62, height: 0.64 }
  if (things.length !== 1) return { ...INNER, bottomMargin: 0.15, width: 0.76 }
  // A thing that is wide and tall looks larger than a slender one.
  const { wide, tall } = allThings[things[0]!.name]!
  const { width, height } = scene
  const fit = Math.min((INNER.width * width) / wide, (INNER.height * height) / tall)
  const share = Math.min(1, (0.54 * Math.min(width, height)) / (fit * Math.sqrt(wide * tall)))
  // Low things stand a little further back, closer to the middle.
  const low = Math.max(0, 0.32 - (tall * fit * share) / height)
  return {
    ...INNER,
    bottomMargin: INNER.bottomMargin + low * 0.35,
    width: INNER.width * share,
    height: INNER.height * share,
  }
}

/** Arranges things around the first one: larger ones behind it to the left, others before it. */
function groupThings(scene: Scene, b: Brush): Piece[] {
  const main = allThings[scene.things[0]!.name]!
  const size = ({ wide, tall }: Thing) => Math.max(wide, tall * 0.8)
  let right = main.wide / 2
  let left = -main.wide / 2
  return scene.things.map(({ name, tone, print }, index) => {
    const thing = allThings[name]!
    b.print = print ? prints[print] : undefined
    const drawn = thing.draw(b, shades(tone), tone)
    const body = thing.outline ? b.resting(drawn, thing.outline, thing.pose === 'lies' ? 3.5 : 9) : drawn
    if (!index) return { thing, body, x: 0, y: 0, scale: 1 }
    const ratio = size(thing) / size(main)
    // At their true sizes, small things would be hard to see, and large ones would fill the picture.
    const scale = ratio ** (ratio < 1 ? -0.25 : -0.4)
    const wide = thing.wide * scale
    if (ratio > 1) {
      const x = left - wide * 0.3
      left = x - wide / 2
      return { thing, body, x, y: -main.wide * 0.06, scale }
    }
    const isSecond = index % 2 === 0
    const x = isSecond ? right - wide * 1.02 : right + wide * 0.36
    if (!isSecond) right = x + wide / 2
    return { thing, body, x, y: main.wide * (isSecond ? 0.13 : 0.05), scale }
  })
}

/** A dark shadow where the thing touches the table, and a soft one on the side away from the window. */
function shadow(b: Brush, { wide, base, feet }: Thing, isOnDark: boolean): string {
  const colour = isOnDark ? '#000' : '#3c3024'
  if (feet)
    return spots(feet, (x, width, y = 0) => at(x, y, shadow(b, { ...allThings.cup!, wide: width }, isOnDark)))
  if (base) {
    const [left, right] = [n(-base / 2), n(base / 2)]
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

/** Draws the things of a scene. If a picture has several such groups, each needs its own `mark`. */
export function drawThings(scene: Scene, frame: Frame, mark = 't') {
  if (!scene.things.length) return ''
  const { width, height, extras } = scene
  // Candles that are still in their box do not burn.
  const b = new Brush(mark, !extras.has('packed'))
  const pose = poseOf(scene)
  const loose = groupThings(scene, b)
  const pieces = extras.has('packed') ? packThings(b, loose, pose) : loose
  const { left, right, top, bottom } = boundsOf(pieces)
  const [wide, tall] = [right - left, bottom - top]
  if (extras.has('detail')) {
    // Enlarged until the thing fills the picture, with its upper left part in the middle.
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
  const scale = Math.min((frame.width * width) / wide, (frame.height * height) / tall)
  const x = frame.x * width - ((left + right) / 2) * scale
  // A thing that is smaller than its frame is moved up, unless it stands on a table.
  const slack = pose === 'stands' || pose === 'served' ? 0 : (frame.height * height - tall * scale) / 2
  const y = height * (1 - frame.bottomMargin) - bottom * scale - (pose === 'hangs' ? slack * 0.6 : slack)
  const isOnDark = !scene.homePlace && isDark(scene.ground)
  const bodies = [...pieces]
    .sort((a, b) => a.y - b.y)
    .map((piece) => at(n(piece.x), n(piece.y), piece.body, piece.scale))
  const shadows = pieces.map((piece) =>
    at(n(piece.x), n(piece.y), shadow(b, piece.thing, isOnDark), piece.scale),
  )
  const lamp = ['#ffc478 0 .55', '#ffc478 .5 .2', '#ffc478 1 0']
  const reach = (Math.min(width, height) * 0.62) / scale
  const glow = extras.has('glow') ? b.flat(oval(0, (top + bottom) / 2, reach, reach), b.radial(lamp)) : ''
  const cord = pose === 'hangs' ? b.line(`M0 ${n(top + 2)}V${n(-y / scale)}`, '#6d6256', 1.4) : ''
  // `alone` is for pictures without a background.
  if (extras.has('alone'))
    return `<g transform="rotate(8 ${width / 2} ${height / 2})">${at(n(x), n(y), b.done(bodies.join('')), scale)}</g>`
  const content = (pose === 'stands' ? shadows.join('') : cord) + bodies.join('')
  return at(n(x), n(y), b.done(glow + content), scale)
}

export function drawGround(scene: Scene) {
  if (scene.extras.has('alone')) return ''
  const pose = poseOf(scene)
  const hasTable = pose === 'stands' || pose === 'served'
  return drawRoom({ ...scene, horizon: hasTable ? horizonOf(pose) : null, isFromAbove: pose === 'lies' })
}

export function picture({ width, height }: Pick<Scene, 'width' | 'height'>, body: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`
}

const ROOM = 600

/** Draws things at a buyer's home, a little off-centre, like a photo of what has arrived. */
function drawAtHome(scene: Scene) {
  const { surfaceY, draw } = homePlaces[scene.homePlace!]!
  const { width, height } = scene
  const b = new Brush('s')
  const stands = poseOf(scene) === 'stands'
  const [main] = scene.things
  // Small things look small in a room.
  const size = main
    ? Math.min(1, Math.max(0.62, Math.max(allThings[main.name]!.wide, allThings[main.name]!.tall) / 200))
    : 1
  const room = size * (stands ? 0.56 : 0.62) * (scene.extras.has('near') ? 1.5 : 1)
  const frame = {
    x: 0.48,
    bottomMargin: surfaceY ? 1 - surfaceY / ROOM - 0.03 : 0.5 - room / 2,
    width: room,
    height: room,
  }
  const square = { ...scene, width: ROOM, height: ROOM }
  return `<svg width="${width}" height="${height}" viewBox="0 0 ${ROOM} ${ROOM}" preserveAspectRatio="xMidYMid slice">${b.done(draw(b))}${drawThings(square, frame)}</svg>`
}

/** Draws the painting or the things of a scene. */
export function drawStillLife(scene: Scene) {
  if (scene.painting) return picture(scene, cropPainting(scene.painting, scene.width, scene.height))
  return picture(
    scene,
    scene.homePlace ? drawAtHome(scene) : drawGround(scene) + drawThings(scene, frameOf(scene)),
  )
}
