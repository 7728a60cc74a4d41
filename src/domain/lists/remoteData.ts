import { latestOnly } from './latestOnly'

interface RemoteData<Data> {
  /** Null until data have loaded. */
  data: Data | null
  /** Whether the last request has ended and `data` is null. */
  isFailed: boolean
  /** Takes the data of a request. Resolves to its reply, or to false if it failed or a newer request was made. */
  load<Reply extends { data: Data }>(request: Promise<Reply | false>): Promise<Reply | false>
}

/** Requested data with the state of the request. For lists that are loaded page by page see `pagedList`. */
export function remoteData<Data>(): RemoteData<Data> {
  const startRequest = latestOnly()
  return {
    data: null,
    isFailed: false,
    async load(request) {
      const isLatest = startRequest()
      this.isFailed = false
      const reply = await request
      if (!isLatest()) return false
      if (reply) this.data = reply.data
      this.isFailed = this.data === null
      return reply
    },
  }
}
