import { truncate } from '../../src/domain/characters'
import { refuse } from '../call'

/** Functions that read fields of requests. The values can differ from the types in the contract. */

export function readPositiveInteger(value: unknown, problem: string): number {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return Number.isSafeInteger(number) && (number as number) > 0 ? (number as number) : refuse(problem)
}

export function readText(value: unknown, maxLength = 200): string {
  return typeof value === 'string' ? truncate(value.trim(), maxLength) : ''
}

/** Reads ids that are separated by commas. */
export function readIds(value: unknown): number[] {
  return String(value ?? '')
    .split(',')
    .map(Number)
    .filter((id) => Number.isSafeInteger(id) && id > 0)
}

/** Reads a list, which can also be an object with the keys "0", "1", … */
export function readEntries<Entry>(value: Entry[] | Record<string, Entry> | undefined): Entry[] {
  return Object.values(Object(value) as Record<string, Entry>).filter((entry) => Object(entry) === entry)
}
