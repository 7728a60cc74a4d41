import { Brush } from '../brush'
import { picture } from '../stillLife'
import { heads, type Head } from './heads'
import { VIEW } from './land'
import { scenes, type Scenes } from './scenes'

/** Height of each part, for a width of 750. */
const heights: Record<keyof Scenes, number> = {
  back: 1060,
  light: 1060,
  front: 1060,
  far: VIEW,
  near: VIEW,
  end: 360,
}
const isPart = (name: string): name is keyof Scenes => Object.hasOwn(heights, name)

const landscapes: Record<string, Head & Partial<Scenes>> = { ...scenes, ...heads }

/** Draws the top of a landscape with all its layers. */
export function drawHead(name: string) {
  const { back, light, front } = landscapes[name]!
  return [back, light, front]
    .map((draw, index) => {
      const brush = new Brush('abc'[index]!)
      return brush.done(draw(brush))
    })
    .join('')
}

/** Draws the top of a landscape, cropped for shared links. */
const drawSharePicture = (name: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="500" height="400" viewBox="0 60 750 600">${drawHead(name)}</svg>`

/** Draws one part of a campaign's landscape, such as "first-light.front"; null if there is none. */
export function drawScenery(name = '') {
  const [scene = '', part = ''] = name.split('.')
  if (!Object.hasOwn(landscapes, scene)) return null
  if (part === 'share') return drawSharePicture(scene)
  const draw = isPart(part) && landscapes[scene]![part]
  if (!draw) return null
  const brush = new Brush('a')
  return picture({ width: 750, height: heights[part] }, brush.done(draw(brush)))
}
