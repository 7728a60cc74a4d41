interface RemoteData<Data> {
  /** Null until it has come. */
  data: Data | null
  /** It could not be had, and nothing is there from before. */
  isFailed: boolean
  /** Takes over what is being asked for. Gives the reply, or false when none came or a later question has been asked. */
  load<Reply extends { data: Data }>(asked: Promise<Reply | false>): Promise<Reply | false>
}

/** One thing that a page asks the server for. The page keeps it in its data and draws `data`; lists: `pagedList`. */
export function remoteData<Data>(): RemoteData<Data> {
  let last: unknown
  return {
    data: null,
    isFailed: false,
    async load(asked) {
      last = asked
      this.isFailed = false
      const reply = await asked
      if (last !== asked) return false
      if (reply) this.data = reply.data
      this.isFailed = this.data === null
      return reply
    },
  }
}
