import type { Sparing } from './contractFilter'

/** An error that tests can cause in a method, to see how the app handles it. */
export interface Fault {
  /** `*` for all methods. `notice` is the message of the payment service that an order is paid. */
  method: string
  /**
   * slow: replies after `ms`. hold: replies when the faults are next changed. fail: does nothing and sends no reply.
   * refuse: refuses the request. lose: does what was requested, but sends no reply. twice: does it twice.
   */
  kind: 'slow' | 'hold' | 'fail' | 'refuse' | 'lose' | 'twice'
  ms?: number
  /** Number of requests that are affected; all if missing. */
  times?: number
}

export const NOTICE = 'notice'

let faults: Fault[] = []
let letGo = () => {}
let release = Promise.resolve()

export function setFaults(given: Fault[]) {
  faults = given.map((fault) => ({ ...fault }))
  letGo()
  release = new Promise((done) => (letGo = done))
}

const sleep = (ms: number) => new Promise((done) => setTimeout(done, ms))

export const waitForFault = ({ kind, ms = 3000 }: Fault) => (kind === 'hold' ? release : sleep(ms))

export function nextFault(method: string): Fault | undefined {
  const fault = faults.find((one) => one.method === method || (one.method === '*' && method !== NOTICE))
  if (fault?.times !== undefined && --fault.times <= 0) faults = faults.filter((one) => one !== fault)
  return fault
}

type Spare<Value> = (method: string, value: Value) => Value

/**
 * Filters for requests and replies. `setContractFilter` makes them remove everything that the contract does not
 * promise.
 */
export const contractFilter: { hear: Spare<Record<string, unknown>>; tell: Spare<object> } = {
  hear: (_method, fields) => fields,
  tell: (_method, envelope) => envelope,
}
const eloquent = { ...contractFilter }

export async function setContractFilter(leaves?: Sparing) {
  if (!leaves) return Object.assign(contractFilter, eloquent)
  // Imported only when needed, because it starts the TypeScript compiler.
  const { filterReply, filterRequest } = await import('./contractFilter')
  return Object.assign(contractFilter, {
    hear: filterRequest,
    tell: (method: string, envelope: object) => filterReply(method, envelope, leaves),
  })
}
