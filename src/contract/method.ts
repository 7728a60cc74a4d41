export type Verb = 'GET' | 'POST' | 'PUT' | 'DELETE'
export type Fields = Record<string, unknown>

/**
 * One server method. The types stand for what goes over the wire and exist only for the compiler:
 * what is asked, what `data` holds, and what stands beside `data` in the reply.
 */
export interface Method<in Request, out Data, out Beside> {
  verb: Verb
  /** A second call within this time is dropped. */
  debounce?: number
  /** Callers look at a refusal with code 10066 themselves; for all other methods its text is shown. */
  refusable?: true
  /** It does something, whatever its verb says: done is done, also when the reply holds no `data`. */
  acts?: true
  /** It only asks, whatever its verb says: it can be asked again. */
  asks?: true
  /** A success without `data` is an answer, too: there is nothing, or no more. For a question `null` is no `data`. */
  mayBeEmpty?: true
  /** The same, for callers that are to be handed this in its place, and in that of a bare `{}` or `[]`. */
  none?: Data
  /** `offline`: the page itself tells that there is no network. `always`: nobody waits for it, so no fault is told. */
  silent?: 'offline' | 'always'
  readonly types?: (request: Request) => [Data, Beside]
}

type Options<Data> = Omit<Method<never, Data, unknown>, 'verb' | 'types'>

/** Whether a method changes nothing. The app may ask such a one again, and the backend answers it when it can keep no more. */
export const isReadRequest = ({ verb, acts, asks }: Method<never, unknown, unknown>) =>
  asks ?? (verb === 'GET' && !acts)

const of =
  (verb: Verb) =>
  <Request = Fields, Data = unknown, Beside = unknown>(
    options?: Options<Data>,
  ): Method<Request, Data, Beside> => ({
    verb,
    ...options,
  })

/** A list, which may travel as a record with the keys "0", "1", …: `listed` of domain/lists reads both. */
export type Listed<Row> = Row[] | Record<number, Row>

export const get = of('GET')
export const post = of('POST')
export const put = of('PUT')
export const del = of('DELETE')
