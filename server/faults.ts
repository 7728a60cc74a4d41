/** Faults that can be switched on for named methods, to see what the app makes of them. */
export interface Fault {
  method: string
  /** slow: answers after `ms`. fail: no answer and nothing done. refuse: a plain refusal. lose: done, but no answer. twice: done twice. */
  kind: 'slow' | 'fail' | 'refuse' | 'lose' | 'twice'
  ms?: number
  /** How many calls it meets; all, when left out. */
  times?: number
}

let faults: Fault[] = []

export function setFaults(given: Fault[]) {
  faults = given.map((fault) => ({ ...fault }))
}

export function nextFault(method: string): Fault | undefined {
  const fault = faults.find((one) => one.method === method || one.method === '*')
  if (fault?.times !== undefined && --fault.times <= 0) faults = faults.filter((one) => one !== fault)
  return fault
}
