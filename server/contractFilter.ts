import { methods, type MethodName } from '../src/contract'
import { extras } from '../src/contract/extras'
import {
  answerOf,
  fieldsOf,
  isOpen,
  keyedOf,
  mayBeNull,
  mayBeNumber,
  mayLack,
  rowsOf,
  type Promised,
} from './contractTypes'

/**
 * How much is removed from replies. `empty`: optional fields without a value. `optional`: all optional fields. Both
 * modes also remove fields that only the trial backend has, and send whole numbers as text, and lists as records where
 * the contract allows it.
 */
export type Sparing = 'empty' | 'optional'

const saysNothing = (value: unknown) => !value || (typeof value === 'object' && !Object.keys(value).length)

const isMethod = (name: string): name is MethodName => Object.hasOwn(methods, name)

interface Way {
  leaves: Sparing
  extras: readonly string[]
}

function spare(value: unknown, promised: Promised, way: Way): unknown {
  // Depends on the type, not on the names in `numberNames.ts`: tests would otherwise not notice a name that is missing
  // there.
  if (Number.isSafeInteger(value) && mayBeNumber(promised)) return String(value)
  if (typeof value !== 'object' || !value || isOpen(promised)) return value
  if (way.leaves === 'optional' && mayBeNull(promised)) return null
  const keyed = keyedOf(promised)
  if (Array.isArray(value)) {
    const rows = rowsOf(promised)
    const spared = value.map((row) => spare(row, rows, way))
    return keyed.length && spared.length ? { ...spared } : spared
  }
  const fields = fieldsOf(promised)
  return Object.fromEntries(
    Object.entries(value).flatMap(([key, one]) => {
      const field = fields.get(key)
      if (!field) return keyed.length ? [[key, spare(one, keyed, way)]] : []
      const isLeftOut = field.mayLack && (way.leaves === 'optional' || saysNothing(one))
      return isLeftOut || way.extras.includes(key) ? [] : [[key, spare(one, field.types, way)]]
    }),
  )
}

export function filterReply(method: string, envelope: object, leaves: Sparing) {
  const { status, msg, data, now, ...beside } = envelope as Record<string, unknown>
  if (!status || !isMethod(method)) return { status, msg, data }
  const [ofData, ofBeside] = answerOf(method)
  const way = { leaves, extras: extras[method]?.told ?? [] }
  const isLeftOut = mayLack(ofData) && (leaves === 'optional' || saysNothing(data))
  const more = isOpen(ofBeside) ? {} : (spare(beside, ofBeside, way) as object)
  return { status, msg, ...(isLeftOut ? {} : { data: spare(data, ofData, way) }), ...more }
}

/** Removes request fields that only the trial backend supports. */
export function filterRequest(method: string, fields: Record<string, unknown>) {
  const unheard = (isMethod(method) && extras[method]?.sent) || []
  return Object.fromEntries(Object.entries(fields).filter(([name]) => !unheard.includes(name)))
}
