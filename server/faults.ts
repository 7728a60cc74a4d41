/** Faults that can be switched on for named methods, to see what the app makes of them. */
export interface Fault {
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

let faults: Fault[] = []
let letGo = () => {}
let release = Promise.resolve()

export function setFaults(given: Fault[]) {
  faults = given.map((fault) => ({ ...fault }))
  letGo()
  release = new Promise((done) => (letGo = done))
}

/** Held answers go when this is fulfilled. */
export const released = () => release

export function nextFault(method: string): Fault | undefined {
  const fault = faults.find((one) => one.method === method || one.method === '*')
  if (fault?.times !== undefined && --fault.times <= 0) faults = faults.filter((one) => one !== fault)
  return fault
}
