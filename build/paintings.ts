/**
 * Draws the paintings that films and image posts show: `npx tsx build/paintings.ts`. Run it after a change to one of
 * them. Drawing their light and mist takes many seconds, and a film has to start at once.
 */
import sharp from 'sharp'
import { draw } from '../server/pictures'
import { films } from '../server/seed/films'
import { paintings } from '../server/pictures/drawn'

const scenes = Object.values(films).flatMap(({ shots }) => shots.map(({ scene }) => scene))
const extraScenes = ['room-dusk']
const names = [...new Set([...scenes, ...extraScenes])].filter((scene) => Object.hasOwn(paintings, scene))

for (const name of names) {
  const whole = sharp(Buffer.from(draw(`goods/${name}.750x1624.svg`)!))
  const picture = await whole.webp({ quality: 80, effort: 5 }).toBuffer()
  await sharp(picture).toFile(`public/static/film/${name}.750x1624.webp`)
  // The same picture in the size of cards and image posts.
  const card = sharp(picture).resize(750, 1000).webp({ quality: 78 })
  await card.toFile(`public/static/film/${name}.750x1000.webp`)
}
