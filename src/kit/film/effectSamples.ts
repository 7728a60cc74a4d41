import { filters } from '@/domain/film/filters'
import { beautyKinds, lookSettings, NO_EFFECTS } from '@/domain/film/look'
import { thumbnails } from './effects'
import { samplePicture } from './testPicture'

const SAMPLE_SIZE = 180
/** Strength of the filters in their samples, from 0 to 1. */
const SAMPLE_STRENGTH = 0.8
/**
 * The part of the picture that shows each kind of beauty best: left, top and side, in percent of the picture's width.
 */
const DETAILS = {
  beautyStyle: [34, 82, 24],
  beautyLevel: [24, 56, 54],
  whitenessLevel: [33, 78, 36],
  ruddyLevel: [48, 90, 22],
}

interface Samples {
  filters: Record<string, string>
  beauty: Record<string, string>
}

function cropDetail(image: HTMLImageElement, [left, top, side]: number[]) {
  const canvas = Object.assign(document.createElement('canvas'), { width: SAMPLE_SIZE, height: SAMPLE_SIZE })
  const scale = (SAMPLE_SIZE * 100) / side! / image.width
  const [x, y] = [left!, top!].map((part) => (-part / side!) * SAMPLE_SIZE)
  canvas.getContext('2d')!.drawImage(image, x!, y!, image.width * scale, image.height * scale)
  return canvas
}

async function drawSamples(): Promise<Samples> {
  const image = await samplePicture()
  const face = cropDetail(image, [22, 62, 56])
  const looks = filters.map(({ key }) => ({ ...NO_EFFECTS, filter: key, strength: SAMPLE_STRENGTH }))
  const pictures = thumbnails(face, looks, SAMPLE_SIZE)
  return {
    filters: Object.fromEntries(filters.map(({ key }, index) => [key, pictures[index]!])),
    beauty: Object.fromEntries(
      beautyKinds.map(({ kind }) => {
        const look = lookSettings({ [kind]: 100 }).look()
        return [kind, thumbnails(cropDetail(image, DETAILS[kind]), [look], SAMPLE_SIZE)[0]!]
      }),
    ),
  }
}

let cachedSamples: Promise<Samples> | undefined

/** Pictures that show the effect of each filter and of each kind of beauty. */
export function samples() {
  cachedSamples ??= drawSamples().catch((error) => {
    cachedSamples = undefined
    throw error
  })
  return cachedSamples
}
