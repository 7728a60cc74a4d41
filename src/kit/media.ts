export interface Size {
  width: number
  height: number
}

export interface ImageChoice {
  count?: number
  /** Lets the user cut each picture to this size. */
  crop?: Size
}

/** Gives local addresses of the chosen pictures, or null when the user chose none. */
export async function chooseImages(_choice: ImageChoice = {}): Promise<string[] | null> {
  return null
}

/** Saves a picture to the phone. False when it could not be fetched. */
export async function saveImage(_url: string): Promise<boolean> {
  return false
}

/** The picture's own size in px, or null when it cannot be loaded. */
export function imageSize(url: string): Promise<Size | null> {
  return new Promise((done) => {
    const image = new Image()
    image.onload = () => done({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => done(null)
    image.src = url
  })
}
