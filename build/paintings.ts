/**
 * Draws the paintings that films show, once: their light and mist take a machine many seconds, and a film has to begin
 * at once. Run it after a change to one of them: npx tsx build/paintings.ts
 */
import sharp from 'sharp'
import { draw } from '../server/pictures'
import { films } from '../server/seed/films'
import { paintings } from '../server/pictures/drawn'

const scenes = Object.values(films).flatMap(({ shots }) => shots.map(({ scene }) => scene))
const further = ['room-dusk']
const names = [...new Set([...scenes, ...further])].filter((scene) => Object.hasOwn(paintings, scene))

for (const name of names) {
  const whole = sharp(Buffer.from(draw(`goods/${name}.750x1624.svg`)!))
  const picture = await whole.webp({ quality: 80, effort: 5 }).toBuffer()
  await sharp(picture).toFile(`public/static/film/${name}.750x1624.webp`)
  // The same as a card or a page of a story.
  const card = sharp(picture).resize(750, 1000).webp({ quality: 78 })
  await card.toFile(`public/static/film/${name}.750x1000.webp`)
}
