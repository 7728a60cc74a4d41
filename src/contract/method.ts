export type Verb = 'GET' | 'POST' | 'PUT' | 'DELETE'
export type Fields = Record<string, unknown>

/**
 * A method of the server. The types exist only for the compiler: the fields of the request, the `data` of the reply,
 * and the reply's other fields.
 */
export interface Method<in Request, out Data, out Beside> {
  verb: Verb
  /** Further requests are ignored until this many milliseconds after the reply. */
  debounce?: number
  /** Refusals with code 10066 are returned to the caller. Without this, they are treated like all others. */
  refusable?: true
  /** A write request. Only a GET needs this. It succeeds also if the reply has no `data`. */
  acts?: true
  /** A read request, although it is not a GET. It can be repeated. */
  asks?: true
  /**
   * A reply without `data` is valid. Without this and `none`, a read request whose reply has no `data`, or `null`, has
   * failed.
   */
  mayBeEmpty?: true
  /** The value to use if `data` is missing, `null`, `{}` or `[]`. */
  none?: Data
  /** `offline`: `apiRequest` shows no message for connection errors. `always`: it shows none for any error. */
  silent?: 'offline' | 'always'
  readonly types?: (request: Request) => [Data, Beside]
}

type Options<Data> = Omit<Method<never, Data, unknown>, 'verb' | 'types'>

/** Whether `apiRequest` may repeat a request of this method. */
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

/** A list, which some servers send as an object with the keys "0", "1", …: `toRows` reads both. */
export type Listed<Row> = Row[] | Record<number, Row>

export const get = of('GET')
export const post = of('POST')
export const put = of('PUT')
export const del = of('DELETE')
