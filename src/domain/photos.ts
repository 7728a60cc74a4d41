interface Photo {
  /** Where it lies on the phone, and where the server keeps it. */
  l_path: string
  n_path: string
  /** While it is on its way. */
  sending?: Promise<unknown>
}

/** Pictures that are added to a form and sent at once, while the rest of it is filled in. Kept in the page's data. */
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
    /** Sends what has not arrived yet, and tells whether everything has by then. */
    async sendRest(): Promise<boolean> {
      const rest = this.all.filter(({ n_path }) => !n_path)
      await Promise.all(rest.map((photo) => (photo.sending ??= send(photo))))
      return this.isSent()
    },
  }
}

export type PhotoSet = ReturnType<typeof photoSet>
