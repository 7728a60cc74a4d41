import { imageOf } from './media'

export const LONGEST_SIDE = 1600

/** Makes a picture small enough to send. One that moves stays as it is, and so does one that is small already. */
export async function compress(file: File): Promise<Blob> {
  if (file.type === 'image/gif') return file
  const source = await createImageBitmap(file)
  const scale = Math.min(1, LONGEST_SIDE / Math.max(source.width, source.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(source.width * scale)
  canvas.height = Math.round(source.height * scale)
  canvas.getContext('2d')!.drawImage(source, 0, 0, canvas.width, canvas.height)
  const made = await imageOf(canvas, file.type === 'image/png' ? 'image/png' : 'image/jpeg')
  return made && made.size < file.size ? made : file
}
