/** Things that are held in portions, each of which runs out at a time of its own: red packets, points. */
export interface Portion {
  userId: number
  /** When it runs out, and what is not spent of it yet. Any other keeps. */
  lasting?: { until: number; left: number }
}

type Lasting<Entry extends Portion> = Entry & Required<Pick<Portion, 'lasting'>>

/** Portions that will run out with something left in them, the next one first. */
export const expiringEntries = <Entry extends Portion>(entries: Entry[]) =>
  entries
    .filter((entry): entry is Lasting<Entry> => !!entry.lasting?.left)
    .sort((one, other) => one.lasting.until - other.lasting.until)

/** What was spent of a portion; without a date it would have kept. */
export interface Spent {
  until?: number
  left: number
}

const DAY = 86400

/** When what comes back runs out: when it would have, or a day later where that is over by now. */
export const refundExpiry = ({ until }: Spent, now: number) => until && (until > now ? until : now + DAY)

/** What runs out first is spent first. Tells what it came from. */
export function spend(entries: Portion[], userId: number, amount: number): Spent[] {
  const spent: Spent[] = []
  let rest = amount
  for (const portion of expiringEntries(entries)) {
    if (portion.userId !== userId) continue
    const part = Math.min(rest, portion.lasting.left)
    portion.lasting.left -= part
    rest -= part
    spent.push({ until: portion.lasting.until, left: part })
    if (!rest) return spent
  }
  return [...spent, { left: rest }]
}
