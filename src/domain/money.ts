import type { Yuan } from '@/contract/yuan'

export type { Yuan }

/** A whole number of cents: what amounts are counted in, so that every sum is exact. */
export type Cents = number

/** Yuan to cents, halves of a cent away from zero. Read as text, for 2.675 is no number a computer can hold. */
export function toCents(yuan: Yuan | null | undefined): Cents {
  const [, sign, whole = '', part = ''] = /^\s*(-?)(\d*)(?:\.(\d*))?\s*$/.exec(String(yuan ?? '')) ?? []
  const thousandths = Number(whole + part.slice(0, 3).padEnd(3, '0'))
  const cents = Math.floor(thousandths / 10) + (thousandths % 10 >= 5 ? 1 : 0)
  return sign && cents ? -cents : cents
}

/** Cents as a price: 1050 is "10.50". */
export function toYuan(cents: Cents): string {
  const digits = String(Math.abs(cents)).padStart(3, '0')
  return `${cents < 0 ? '-' : ''}${digits.slice(0, -2)}.${digits.slice(-2)}`
}

/** Cents as a price where there is little room: 1050 is "10.50", 1000 is "10". */
export function toShortPrice(cents: Cents): string {
  return toYuan(cents).replace('.00', '')
}

/** Cents as an amount in running text: 1050 is "10.5", 1000 is "10". */
export function toShortYuan(cents: Cents): string {
  return toYuan(cents).replace(/\.?0+$/, '')
}

export function sum(amounts: Iterable<Cents>): Cents {
  let total = 0
  for (const amount of amounts) total += amount
  return total
}

/**
 * Spreads an amount in proportion to the weights. The shares add up to the amount to the cent, and while the
 * amount is no more than the weights together, no share exceeds its weight.
 */
export function split(amount: Cents, weights: Cents[]): Cents[] {
  const total = sum(weights)
  let weighed = 0
  let given = 0
  return weights.map((weight) => {
    weighed += weight
    const share = total ? Math.round((amount * weighed) / total) - given : 0
    given += share
    return share
  })
}
