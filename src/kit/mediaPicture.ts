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

/** The picture, turned by so many quarters against the clock. */
export async function turned(picture: Blob, quarters: number): Promise<Blob | null> {
  const source = await createImageBitmap(picture)
  const isAcross = quarters % 2 === 1
  const canvas = document.createElement('canvas')
  canvas.width = isAcross ? source.height : source.width
  canvas.height = isAcross ? source.width : source.height
  const pen = canvas.getContext('2d')!
  pen.translate(canvas.width / 2, canvas.height / 2)
  pen.rotate((-quarters * Math.PI) / 2)
  pen.drawImage(source, -source.width / 2, -source.height / 2)
  source.close()
  return imageOf(canvas, picture.type)
}
