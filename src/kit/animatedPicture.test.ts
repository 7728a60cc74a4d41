import sharp from 'sharp'
import { expect, it } from 'vitest'
import { cleanAnimatedPicture } from './animatedPicture'

const EXIF_PLACE = { IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '31/1 14/1 0/1' } }

/** A black frame and a white one, one below the other. */
const pictures = Buffer.concat([Buffer.alloc(8 * 8 * 3), Buffer.alloc(8 * 8 * 3, 255)])
const film = sharp(pictures, { raw: { width: 8, height: 16, channels: 3, pageHeight: 8 } })

async function sent(file: Buffer) {
  const picture = cleanAnimatedPicture(new Uint8Array(file))
  return picture && { type: picture.type, file: Buffer.from(await picture.arrayBuffer()) }
}

it('removes the place from an animated WebP and keeps its frames', async () => {
  const file = await film.withExif(EXIF_PLACE).webp().toBuffer()
  expect((await sharp(file).metadata()).exif).toBeDefined()
  const picture = (await sent(file))!
  expect(picture.type).toBe('image/webp')
  const about = await sharp(picture.file, { animated: true }).metadata()
  expect(about).toMatchObject({ pages: 2, width: 8, pageHeight: 8 })
  expect(about.exif).toBeUndefined()
  expect(picture.file.includes('EXIF')).toBe(false)
})

it('removes only the place from an animated PNG', async () => {
  const still = sharp({ create: { width: 8, height: 8, channels: 3, background: 'red' } }).png()
  const [plain, withPlace] = await Promise.all([
    still.toBuffer(),
    still.clone().withExif(EXIF_PLACE).toBuffer(),
  ])
  /** Adds the chunk that marks an animated PNG, after the first chunk. */
  const moving = (file: Buffer) => {
    const mark = Buffer.alloc(20)
    mark.writeUInt32BE(8)
    mark.write('acTL', 4)
    return Buffer.concat([file.subarray(0, 33), mark, file.subarray(33)])
  }
  expect(withPlace.includes('eXIf')).toBe(true)
  expect(await sent(moving(withPlace))).toEqual({ type: 'image/png', file: moving(plain) })
  expect(await sent(withPlace)).toBeNull()
})
