import type { Sparing } from './sparing'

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
export const passed = ({ kind, ms = 3000 }: Fault) => (kind === 'hold' ? release : sleep(ms))

export function nextFault(method: string): Fault | undefined {
  const fault = faults.find((one) => one.method === method || (one.method === '*' && method !== NOTICE))
  if (fault?.times !== undefined && --fault.times <= 0) faults = faults.filter((one) => one !== fault)
  return fault
}

type Spare<Value> = (method: string, value: Value) => Value

/** What a server of fewer words hears of a request, and tells in its answer. */
export const sparing: { hear: Spare<Record<string, unknown>>; tell: Spare<object> } = {
  hear: (_method, fields) => fields,
  tell: (_method, envelope) => envelope,
}
const eloquent = { ...sparing }

export async function setSparing(leaves?: Sparing) {
  if (!leaves) return Object.assign(sparing, eloquent)
  // It asks the compiler what was promised, which nobody else needs.
  const { spareAnswer, spareRequest } = await import('./sparing')
  return Object.assign(sparing, {
    hear: spareRequest,
    tell: (method: string, envelope: object) => spareAnswer(method, envelope, leaves),
  })
}
