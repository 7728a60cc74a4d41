interface PartialChoice {
  amount: number
  /** The chosen coupons, one bit each. */
  chosen: bigint
}

/**
 * Maximum number of partial choices at a time. Up to 19 coupons never need more than 2^9, so the result is exact. With
 * more coupons it can be an approximation.
 */
const MAX_PARTIAL_CHOICES = 512

const bit = (index: number) => 1n << BigInt(index)

/**
 * Returns the indexes of the coupons with the largest total discount when some pairs exclude each other. Of equal sets
 * the one with the smallest bit pattern wins, which prefers earlier coupons.
 * Decides on one coupon after another. Later decisions depend only on which of the remaining coupons are excluded, so
 * only the best partial choice is kept for each such set. If there are too many, those with the smallest discounts are
 * dropped. Coupons with a large discount and few conflicts are decided first, so that a dropped choice would hardly
 * have won.
 */
export function combine(amounts: number[], exclude: (a: number, b: number) => boolean): number[] {
  const all = amounts.map((_, index) => index)
  const conflicts = all.map((index) => all.filter((other) => other !== index && exclude(index, other)))
  const conflictBits = conflicts.map((list) => list.reduce((bits, other) => bits | bit(other), 0n))
  const priority = amounts.map((amount, index) => amount / (1 + conflicts[index]!.length))

  let undecided = all.reduce((bits, index) => bits | bit(index), 0n)
  let partialChoices = new Map<bigint, PartialChoice>([[0n, { amount: 0, chosen: 0n }]])
  for (const next of all.toSorted((one, other) => priority[other]! - priority[one]!)) {
    const nextBit = bit(next)
    undecided ^= nextBit

    const nextChoices = new Map<bigint, PartialChoice>()
    const addChoice = (excluded: bigint, choice: PartialChoice) => {
      const known = nextChoices.get(excluded)
      if (!known || compare(choice, known) < 0) nextChoices.set(excluded, choice)
    }
    for (const [excluded, choice] of partialChoices) {
      addChoice(excluded & undecided, choice)
      if (excluded & nextBit) continue
      addChoice((excluded | conflictBits[next]!) & undecided, {
        amount: choice.amount + amounts[next]!,
        chosen: choice.chosen | nextBit,
      })
    }
    partialChoices = nextChoices.size > MAX_PARTIAL_CHOICES ? bestOf(nextChoices) : nextChoices
  }
  const { chosen } = partialChoices.get(0n)!
  return all.filter((index) => chosen & bit(index))
}

/** Negative if the first choice is better. */
function compare(one: PartialChoice, other: PartialChoice) {
  return other.amount - one.amount || (one.chosen < other.chosen ? -1 : 1)
}

const bestOf = (partialChoices: Map<bigint, PartialChoice>) =>
  new Map([...partialChoices].sort(([, one], [, other]) => compare(one, other)).slice(0, MAX_PARTIAL_CHOICES))
