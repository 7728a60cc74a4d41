import { Brush } from '../brush'
import { picture } from '../still'
import { heads, type Head } from './heads'
import { VIEW } from './land'
import { scenes, type Scenes } from './scenes'

/** How tall each part is on a screen of 750. */
const heights: Record<keyof Scenes, number> = {
  back: 1060,
  light: 1060,
  front: 1060,
  far: VIEW,
  near: VIEW,
  end: 360,
}
const isPart = (name: string): name is keyof Scenes => Object.hasOwn(heights, name)

const all: Record<string, Head & Partial<Scenes>> = { ...scenes, ...heads }

/** The head of a scenery in one piece. */
export function layered(name: string) {
  const { back, light, front } = all[name]!
  return [back, light, front]
    .map((draw, at) => {
      const brush = new Brush('abc'[at]!)
      return brush.done(draw(brush))
    })
    .join('')
}

/** For those with whom the page is shared. */
const card = (name: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="500" height="400" viewBox="0 60 750 600">${layered(name)}</svg>`

/** A part of a campaign's scenery, as in "first-light.front", or null. */
export function scenery(name = '') {
  const [scene = '', part = ''] = name.split('.')
  if (!Object.hasOwn(all, scene)) return null
  if (part === 'share') return card(scene)
  const draw = isPart(part) && all[scene]![part]
  if (!draw) return null
  const brush = new Brush('a')
  return picture({ width: 750, height: heights[part] }, brush.done(draw(brush)))
}
