interface Choice {
  amount: number
  /** The chosen coupons, one bit each. */
  chosen: bigint
}

const bit = (index: number) => 1n << BigInt(index)

/**
 * The coupons that take off the most together when some pairs of them exclude each other.
 * Of several such sets it is the one with the smallest bit pattern: the earlier coupons win.
 *
 * The coupons are decided one after the other. What counts for the rest is only which of the undecided ones are
 * excluded by now, so for each such situation the best choice that leads to it is kept. Deciding next what has
 * the fewest new rivals keeps these situations few: hundreds for 30 coupons, not the 2^30 sets.
 */
export function combine(amounts: number[], exclude: (a: number, b: number) => boolean): number[] {
  const all = amounts.map((_, index) => index)
  const rivals = all.map((index) => all.filter((other) => other !== index && exclude(index, other)))
  const rivalBits = rivals.map((list) => list.reduce((bits, other) => bits | bit(other), 0n))

  const waiting = new Set(all)
  const involved = new Set<number>()
  let situations = new Map<bigint, Choice>([[0n, { amount: 0, chosen: 0n }]])
  while (waiting.size) {
    const next = leastNew(waiting, involved, rivals)
    const own = bit(next)
    waiting.delete(next)
    for (const rival of rivals[next]!) involved.add(rival)

    const after = new Map<bigint, Choice>()
    const reach = (excluded: bigint, choice: Choice) => {
      const known = after.get(excluded)
      if (!known || isBetter(choice, known)) after.set(excluded, choice)
    }
    const undecided = [...waiting].reduce((bits, index) => bits | bit(index), 0n)
    for (const [excluded, choice] of situations) {
      reach(excluded & undecided, choice)
      if (excluded & own) continue
      reach((excluded | rivalBits[next]!) & undecided, {
        amount: choice.amount + amounts[next]!,
        chosen: choice.chosen | own,
      })
    }
    situations = after
  }
  const { chosen } = situations.get(0n)!
  return all.filter((index) => chosen & bit(index))
}

function isBetter(one: Choice, other: Choice) {
  return one.amount === other.amount ? one.chosen < other.chosen : one.amount > other.amount
}

function leastNew(waiting: Set<number>, involved: Set<number>, rivals: number[][]) {
  let best = -1
  let fewest = Infinity
  for (const index of waiting) {
    const added = rivals[index]!.filter((rival) => waiting.has(rival) && !involved.has(rival)).length
    const cost = involved.has(index) ? added - 1 : added
    if (cost < fewest) [best, fewest] = [index, cost]
  }
  return best
}
