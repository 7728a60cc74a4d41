import type { FilterMode } from './contractFilter'

/** An error that tests can cause in a method, to see how the app handles it. */
export interface Fault {
  /** `*` for all methods. `notice` is the payment service's message that an order is paid: faults only delay it. */
  method: string
  /**
   * slow: replies after `ms`. hold: replies when the faults are next changed. fail: does nothing and sends no reply.
   * refuse: refuses the request. lose: does what was requested, but sends no reply. twice: does it twice, except
   * uploads.
   */
  kind: 'slow' | 'hold' | 'fail' | 'refuse' | 'lose' | 'twice'
  ms?: number
  /** Number of requests that are affected; all if missing. */
  times?: number
}

export const PAYMENT_NOTICE = 'notice'

let faults: Fault[] = []
let endHold = () => {}
let holdEnded = Promise.resolve()

export function setFaults(given: Fault[]) {
  faults = given.map((fault) => ({ ...fault }))
  endHold()
  holdEnded = new Promise((done) => (endHold = done))
}

const sleep = (ms: number) => new Promise((done) => setTimeout(done, ms))

export const waitForFault = ({ kind, ms = 3000 }: Fault) => (kind === 'hold' ? holdEnded : sleep(ms))

export function nextFault(method: string): Fault | undefined {
  const fault = faults.find(
    (one) => one.method === method || (one.method === '*' && method !== PAYMENT_NOTICE),
  )
  if (fault?.times !== undefined && --fault.times <= 0) faults = faults.filter((one) => one !== fault)
  return fault
}

type Filter<Value> = (method: string, value: Value) => Value

/** Filters for requests and replies. `setContractFilter` replaces them. */
export const contractFilter: { cleanRequest: Filter<Record<string, unknown>>; cleanReply: Filter<object> } = {
  cleanRequest: (_method, fields) => fields,
  cleanReply: (_method, envelope) => envelope,
}
const unfiltered = { ...contractFilter }

export async function setContractFilter(mode?: FilterMode) {
  if (!mode) return Object.assign(contractFilter, unfiltered)
  // Imported only when needed, because it starts the TypeScript compiler.
  const { filterReply, filterRequest } = await import('./contractFilter')
  return Object.assign(contractFilter, {
    cleanRequest: filterRequest,
    cleanReply: (method: string, envelope: object) => filterReply(method, envelope, mode),
  })
}
