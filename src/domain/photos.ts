interface Photo {
  /** Path of the picture to show: on the phone or, after a reload of the app, on the server. */
  l_path: string
  /** Path on the server; empty until the picture is uploaded. */
  n_path: string
  currentUpload?: Promise<unknown>
}

/**
 * Pictures of a form. They are uploaded at once, while the user fills in the rest. The page holds the object in its
 * data.
 */
export function photoSet(upload: (path: string) => Promise<string | false>) {
  async function send(photo: Photo) {
    photo.n_path = (await upload(photo.l_path)) || ''
    photo.currentUpload = undefined
  }
  return {
    all: [] as Photo[],
    /** Paths of the uploaded pictures. The others cannot be read after a reload of the app. */
    get kept() {
      return this.all.map(({ n_path }) => n_path).filter(Boolean)
    },
    set kept(paths) {
      this.all = paths.map((path) => ({ l_path: path, n_path: path }))
    },
    add(paths: string[]) {
      this.all.push(...paths.map((l_path) => ({ l_path, n_path: '' })))
      void this.uploadRest()
    },
    remove(index: number) {
      this.all.splice(index, 1)
    },
    isUploaded() {
      return this.all.every(({ n_path }) => n_path)
    },
    /** Resolves to whether all pictures are on the server now. */
    async uploadRest(): Promise<boolean> {
      const rest = this.all.filter(({ n_path }) => !n_path)
      await Promise.all(rest.map((photo) => (photo.currentUpload ??= send(photo))))
      return this.isUploaded()
    },
  }
}

export type PhotoSet = ReturnType<typeof photoSet>
