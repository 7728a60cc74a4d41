import type { Yuan } from '@/contract/yuan'

export type { Yuan }

/** A whole number of cents, so that sums are exact. */
export type Cents = number

/**
 * Converts yuan to cents. Half a cent is rounded away from zero. Parses the amount as text, because a binary number
 * cannot be exactly 2.675.
 */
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

/** Like `toYuan`, but without ".00": 1050 is "10.50", 1000 is "10". */
export function toShortPrice(cents: Cents): string {
  return toYuan(cents).replace('.00', '')
}

/** Like `toYuan`, but without zeros at the end of the decimals: 1050 is "10.5", 1000 is "10". */
export function toShortYuan(cents: Cents): string {
  return toYuan(cents).replace(/\.?0+$/, '')
}

export function sum(amounts: Iterable<Cents>): Cents {
  let total = 0
  for (const amount of amounts) total += amount
  return total
}

/**
 * Divides an amount in proportion to the weights. The shares add up to exactly the amount, unless all weights are 0. No
 * share exceeds its weight unless the amount exceeds the sum of the weights.
 */
export function splitAmount(amount: Cents, weights: Cents[]): Cents[] {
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
