import { Brush } from '../brush'
import { picture } from '../still'
import { scenes, type Scenes } from './scenes'

/** How tall each part is on a screen of 750. */
const heights: Record<keyof Scenes, number> = {
  back: 1060,
  light: 1060,
  front: 1060,
  far: 400,
  near: 400,
  end: 360,
}
const isPart = (name: string): name is keyof Scenes => Object.hasOwn(heights, name)

/** For those with whom the page is shared: the head of the scenery. */
function card({ back, light, front }: Scenes) {
  const layers = [back, light, front].map((draw, at) => {
    const brush = new Brush('abc'[at]!)
    return brush.done(draw(brush))
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" width="500" height="400" viewBox="0 60 750 600">${layers.join('')}</svg>`
}

/** A part of a campaign's scenery, as in "first-light.front", or null. */
export function scenery(name = '') {
  const [scene = '', part = ''] = name.split('.')
  if (!Object.hasOwn(scenes, scene)) return null
  const drawn = scenes[scene]!
  if (part === 'share') return card(drawn)
  if (!isPart(part)) return null
  const brush = new Brush('a')
  return picture({ width: 750, height: heights[part] }, brush.done(drawn[part](brush)))
}
