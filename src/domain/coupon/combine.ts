interface Choice {
  amount: number
  /** The chosen coupons, one bit each. */
  chosen: bigint
}

/**
 * So many situations are followed. Up to 18 coupons there are never more, and the choice is the best: the first half
 * can be decided in 2^9 ways, and in the second half no more than 2^9 sets can be excluded.
 */
const FEW = 512

const bit = (index: number) => 1n << BigInt(index)

/**
 * The coupons that take off the most together when some pairs of them exclude each other.
 * Of several such sets it is the one with the smallest bit pattern: the earlier coupons win.
 *
 * The coupons are decided one after the other. What counts for the rest is only which of the undecided ones are
 * excluded by now, so for each such situation the best choice that leads to it is kept. Of too many situations those
 * stay that take off the most so far. Coupons that take off much and exclude few come first: what is dropped then can
 * hardly catch up.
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

/** Below 0 when the first choice is the better one. */
function compare(one: Choice, other: Choice) {
  return other.amount - one.amount || (one.chosen < other.chosen ? -1 : 1)
}

const bestOf = (situations: Map<bigint, Choice>) =>
  new Map([...situations].sort(([, one], [, other]) => compare(one, other)).slice(0, FEW))
