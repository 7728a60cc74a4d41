import { methods, type MethodName } from '../src/contract'
import { extras } from '../src/contract/extras'
import {
  replyTypes,
  fieldsOf,
  isUntyped,
  valueTypes,
  mayBeNull,
  mayBeNumber,
  mayBeMissing,
  elementTypes,
  type PromisedTypes,
} from './contractTypes'

/**
 * How much is removed from replies. `empty`: optional fields that are empty, 0 or false. `optional`: all optional
 * fields, and records and lists that can be null. Both modes also remove fields that only the trial backend has, and
 * send whole numbers as text, and lists as records where the contract allows it.
 */
export type FilterMode = 'empty' | 'optional'

const isEmpty = (value: unknown) => !value || (typeof value === 'object' && !Object.keys(value).length)

const isMethod = (name: string): name is MethodName => Object.hasOwn(methods, name)

interface FilterOptions {
  mode: FilterMode
  extras: readonly string[]
}

function filterValue(value: unknown, promised: PromisedTypes, options: FilterOptions): unknown {
  // Decides by the type in the contract, not by the names in `numberNames.ts`, so that tests notice a name that is
  // missing there.
  if (Number.isSafeInteger(value) && mayBeNumber(promised)) return String(value)
  if (typeof value !== 'object' || !value || isUntyped(promised)) return value
  if (options.mode === 'optional' && mayBeNull(promised)) return null
  const keyed = valueTypes(promised)
  if (Array.isArray(value)) {
    const rows = elementTypes(promised)
    const filtered = value.map((row) => filterValue(row, rows, options))
    return keyed.length && filtered.length ? { ...filtered } : filtered
  }
  const fields = fieldsOf(promised)
  return Object.fromEntries(
    Object.entries(value).flatMap(([key, one]) => {
      const field = fields.get(key)
      if (!field) return keyed.length ? [[key, filterValue(one, keyed, options)]] : []
      const isLeftOut = field.mayBeMissing && (options.mode === 'optional' || isEmpty(one))
      return isLeftOut || options.extras.includes(key) ? [] : [[key, filterValue(one, field.types, options)]]
    }),
  )
}

export function filterReply(method: string, envelope: object, mode: FilterMode) {
  const { status, msg, data, now, ...beside } = envelope as Record<string, unknown>
  if (!status || !isMethod(method)) return { status, msg, data }
  const [dataTypes, besideTypes] = replyTypes(method)
  const options = { mode, extras: extras[method]?.replyFields ?? [] }
  const isLeftOut = mayBeMissing(dataTypes) && (mode === 'optional' || isEmpty(data))
  const furtherFields = isUntyped(besideTypes) ? {} : (filterValue(beside, besideTypes, options) as object)
  return {
    status,
    msg,
    ...(isLeftOut ? {} : { data: filterValue(data, dataTypes, options) }),
    ...furtherFields,
  }
}

/** Removes request fields that only the trial backend supports. */
export function filterRequest(method: string, fields: Record<string, unknown>) {
  const removed = (isMethod(method) && extras[method]?.requestFields) || []
  return Object.fromEntries(Object.entries(fields).filter(([name]) => !removed.includes(name)))
}
