import type { Sparing } from './contractFilter'

/** Faults that can be switched on for named methods, to see what the app makes of them. */
export interface Fault {
  /** `*` stands for all of them. `notice` is none: the word of the payment service, which comes late. */
  method: string
  /**
   * slow: answers after `ms`. hold: answers when faults are set anew. fail: no answer and nothing done. refuse: a plain
   * refusal. lose: done, but no answer. twice: done twice.
   */
  kind: 'slow' | 'hold' | 'fail' | 'refuse' | 'lose' | 'twice'
  ms?: number
  /** How many calls it meets; all, when left out. */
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

/** The time for which a fault keeps something back. */
export const waitForFault = ({ kind, ms = 3000 }: Fault) => (kind === 'hold' ? release : sleep(ms))

export function nextFault(method: string): Fault | undefined {
  const fault = faults.find((one) => one.method === method || (one.method === '*' && method !== NOTICE))
  if (fault?.times !== undefined && --fault.times <= 0) faults = faults.filter((one) => one !== fault)
  return fault
}

type Spare<Value> = (method: string, value: Value) => Value

/** What a server of fewer words hears of a request, and tells in its answer. */
export const contractFilter: { hear: Spare<Record<string, unknown>>; tell: Spare<object> } = {
  hear: (_method, fields) => fields,
  tell: (_method, envelope) => envelope,
}
const eloquent = { ...contractFilter }

export async function setContractFilter(leaves?: Sparing) {
  if (!leaves) return Object.assign(contractFilter, eloquent)
  // It asks the compiler what was promised, which nobody else needs.
  const { filterReply, filterRequest } = await import('./contractFilter')
  return Object.assign(contractFilter, {
    hear: filterRequest,
    tell: (method: string, envelope: object) => filterReply(method, envelope, leaves),
  })
}
