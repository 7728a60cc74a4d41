interface Photo {
  /** Path on the phone, and path on the server. */
  l_path: string
  n_path: string
  sending?: Promise<unknown>
}

/**
 * Pictures of a form. They are uploaded at once, while the user fills in the rest. The page holds the object in its
 * data.
 */
export function photoSet(upload: (path: string) => Promise<string | false>) {
  async function send(photo: Photo) {
    photo.n_path = (await upload(photo.l_path)) || ''
    photo.sending = undefined
  }
  return {
    all: [] as Photo[],
    add(paths: string[]) {
      this.all.push(...paths.map((l_path) => ({ l_path, n_path: '' })))
      void this.sendRest()
    },
    remove(index: number) {
      this.all.splice(index, 1)
    },
    isSent() {
      return this.all.every(({ n_path }) => n_path)
    },
    /** Uploads the pictures that are not on the server yet. Resolves to whether all of them are there now. */
    async sendRest(): Promise<boolean> {
      const rest = this.all.filter(({ n_path }) => !n_path)
      await Promise.all(rest.map((photo) => (photo.sending ??= send(photo))))
      return this.isSent()
    },
  }
}

export type PhotoSet = ReturnType<typeof photoSet>
