export const LONGEST_SIDE = 1600
const QUALITY = 0.85

export function imageOf(canvas: HTMLCanvasElement, type = 'image/jpeg'): Promise<Blob | null> {
  return new Promise((done) => canvas.toBlob(done, type, QUALITY))
}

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

/** Saves a picture to the phone. False when it could not be fetched. */
export async function saveImage(url: string): Promise<boolean> {
  try {
    const reply = await fetch(url)
    if (!reply.ok) return false
    const picture = await reply.blob()
    const path = URL.createObjectURL(picture)
    const kind = /^image\/(\w+)/.exec(picture.type)?.[1] ?? 'jpeg'
    const link = Object.assign(document.createElement('a'), {
      href: path,
      download: `澜禾汇-${Date.now()}.${kind}`,
    })
    link.click()
    setTimeout(() => URL.revokeObjectURL(path), 60_000)
    return true
  } catch {
    return false
  }
}
