interface Choice {
  amount: number
  /** The chosen coupons, one bit each. */
  chosen: bigint
}

/**
 * Maximum number of partial choices at a time. Up to 18 coupons never need more than 2^9, so the result is exact;
 * beyond that it is an approximation.
 */
const FEW = 512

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
  const rivals = all.map((index) => all.filter((other) => other !== index && exclude(index, other)))
  const rivalBits = rivals.map((list) => list.reduce((bits, other) => bits | bit(other), 0n))
  const worth = amounts.map((amount, index) => amount / (1 + rivals[index]!.length))

  let undecided = all.reduce((bits, index) => bits | bit(index), 0n)
  let situations = new Map<bigint, Choice>([[0n, { amount: 0, chosen: 0n }]])
  for (const next of all.toSorted((one, other) => worth[other]! - worth[one]!)) {
    const own = bit(next)
    undecided ^= own

    const after = new Map<bigint, Choice>()
    const reach = (excluded: bigint, choice: Choice) => {
      const known = after.get(excluded)
      if (!known || compare(choice, known) < 0) after.set(excluded, choice)
    }
    for (const [excluded, choice] of situations) {
      reach(excluded & undecided, choice)
      if (excluded & own) continue
      reach((excluded | rivalBits[next]!) & undecided, {
        amount: choice.amount + amounts[next]!,
        chosen: choice.chosen | own,
      })
    }
    situations = after.size > FEW ? bestOf(after) : after
  }
  const { chosen } = situations.get(0n)!
  return all.filter((index) => chosen & bit(index))
}

/** Negative if the first choice is better. */
function compare(one: Choice, other: Choice) {
  return other.amount - one.amount || (one.chosen < other.chosen ? -1 : 1)
}

const bestOf = (situations: Map<bigint, Choice>) =>
  new Map([...situations].sort(([, one], [, other]) => compare(one, other)).slice(0, FEW))
