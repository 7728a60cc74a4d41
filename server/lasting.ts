/** Things that are held in portions, each of which runs out at a time of its own: red packets, points. */
export interface Portion {
  userId: number
  /** When it runs out, and what is not spent of it yet. Any other keeps. */
  lasting?: { until: number; left: number }
}

type Lasting<Entry extends Portion> = Entry & Required<Pick<Portion, 'lasting'>>

/** Portions that will run out with something left in them, the next one first. */
export const lastingOf = <Entry extends Portion>(entries: Entry[]) =>
  entries
    .filter((entry): entry is Lasting<Entry> => !!entry.lasting?.left)
    .sort((one, other) => one.lasting.until - other.lasting.until)

/** What runs out first is spent first. */
export function spend(entries: Portion[], userId: number, amount: number) {
  let rest = amount
  for (const portion of lastingOf(entries)) {
    if (portion.userId !== userId) continue
    const part = Math.min(rest, portion.lasting.left)
    portion.lasting.left -= part
    rest -= part
    if (!rest) return
  }
}
