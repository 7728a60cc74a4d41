import { DAY } from './time'

/** Red packets and points are held in portions, which can expire at different times. */
export interface Portion {
  userId: number
  /** When the portion expires, and how much of it is left. Missing if it never expires, and for negative amounts. */
  lasting?: { until: number; left: number }
}

type Expiring<Entry extends Portion> = Entry & Required<Pick<Portion, 'lasting'>>

const canExpire = <Entry extends Portion>(entry: Entry): entry is Expiring<Entry> => !!entry.lasting?.left

/** The chosen ones of the portions that can expire and have something left, the earliest first. */
export const expiringEntries = <Entry extends Portion>(
  entries: Entry[],
  isChosen: (entry: Expiring<Entry>) => boolean,
) =>
  entries
    .filter((entry): entry is Expiring<Entry> => canExpire(entry) && isChosen(entry))
    .sort((one, other) => one.lasting.until - other.lasting.until)

/** Part of an amount that was spent. Without `until`, it would never have expired. */
export interface Spent {
  until?: number
  left: number
}

/** When a refunded amount expires, if at all: at its old date, or in a day if that has passed. */
export const refundExpiry = ({ until }: Spent, now: number) => until && (until > now ? until : now + DAY)

/**
 * Takes an amount from a user's portions, beginning with those that expire first. Returns what was taken, for a refund.
 */
export function spend(entries: Portion[], userId: number, amount: number): Spent[] {
  const spent: Spent[] = []
  let remaining = amount
  for (const portion of expiringEntries(entries, (one) => one.userId === userId)) {
    const part = Math.min(remaining, portion.lasting.left)
    portion.lasting.left -= part
    remaining -= part
    spent.push({ until: portion.lasting.until, left: part })
    if (!remaining) return spent
  }
  return [...spent, { left: remaining }]
}
