import { pinyin } from 'pinyin-pro'

/** Fields stay apart: no word reaches from one into the next. */
const BORDER = '\n'

/** Longer than any name. What a search costs grows with the square of its length. */
const LONGEST = 100

/** Wide letters are the same as narrow ones, and nobody searches for a full stop. */
const plain = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[\s\p{P}]+/gu, '')
const wordsOf = (text: string) => text.slice(0, LONGEST).split(/\s+/).map(plain).filter(Boolean)

/** Where texts hold a word. Only those are read that hold its rarest pair of characters. */
function places(texts: readonly string[]) {
  const holders = new Map<string, number[]>()
  const hold = (piece: string, id: number) => {
    const ids = holders.get(piece)
    if (!ids) holders.set(piece, [id])
    else if (ids.at(-1) !== id) ids.push(id)
  }
  texts.forEach((text, id) => {
    for (let at = 0; at < text.length; at++) {
      hold(text[at]!, id)
      hold(text.slice(at, at + 2), id)
    }
  })
  return (word: string): number[] => {
    let fewest = holders.get(word.slice(0, 2)) ?? []
    for (let at = 1; at < word.length - 1; at++) {
      const ids = holders.get(word.slice(at, at + 2)) ?? []
      if (ids.length < fewest.length) fewest = ids
    }
    return fewest.filter((id) => texts[id]!.includes(word))
  }
}

/** One character stands for all that sound like it, or nearly: 磁 and 瓷, 森 and 生. */
const heard = new Map<string, string>()
const bySound = new Map<string, string>()

function soundOf(character: string) {
  let sound = heard.get(character)
  if (!sound) {
    const syllable = pinyin(character, { toneType: 'none' })
      .replace(/^([zcs])h/, '$1')
      .replace(/ng$/, 'n')
    if (!bySound.has(syllable)) bySound.set(syllable, character)
    heard.set(character, (sound = bySound.get(syllable)!))
  }
  return sound
}

/** As long as the text: what is found in one stands at the same place in the other. */
const soundsOf = (text: string) => text.replace(/[\u4e00-\u9fff]/g, soundOf)

/** What may have been meant: two characters the other way round, one too many. */
function* slips(word: string) {
  for (let at = 1; at < word.length; at++)
    yield word.slice(0, at - 1) + word[at]! + word[at - 1]! + word.slice(at + 1)
  if (word.length > 2) for (let at = 0; at < word.length; at++) yield word.slice(0, at) + word.slice(at + 1)
}

/** How many characters of a guess are right. */
const kept = (written: string, guess: string) =>
  guess.split('').filter((character, at) => character === written[at]).length

export interface TextIndex<Row> {
  /** Rows with the text; of one with spaces any word will do, more of them first. Then those that have it in their name. */
  find(text: string): Row[]
  /** The text as the rows have it, when somebody mistyped it. */
  correct(text: string): string | undefined
}

/** Finds rows by what is written in them, their names first. */
export function textIndex<Row>(
  rows: Iterable<Row>,
  fieldsOf: (row: Row) => readonly string[],
): TextIndex<Row> {
  const all = [...rows]
  const texts = all.map((row) =>
    fieldsOf(row)
      .map((field) => plain(field) + BORDER)
      .join(''),
  )
  const idsWith = places(texts)
  const isInName = (id: number, at: number) => at < texts[id]!.indexOf(BORDER)
  const isNamed = (word: string) => idsWith(word).some((id) => isInName(id, texts[id]!.indexOf(word)))
  let heardAs: { sounds: string[]; idsWith: typeof idsWith } | undefined

  /** A word as the rows have it, if they do: who looks for a 杯子 means what names call 杯. */
  function written(word: string) {
    const stem = word.replace(/子$/, '')
    if (stem && stem !== word && !isNamed(word) && isNamed(stem)) return stem
    return idsWith(word).length ? word : ''
  }

  /** What the rows have of a word that is in none of them: 茶壶 of 蓝色茶壶. */
  function partsOf(word: string) {
    const parts: string[] = []
    for (let at = 0, end; at < word.length; at = end) {
      let part = ''
      for (end = at + 1; end < word.length; end++) {
        const longer = written(word.slice(at, end + 1))
        if (!longer) break
        part = longer
      }
      if (part) parts.push(part)
    }
    return parts
  }

  /** What the rows have that sounds like it. */
  function soundingLike(word: string) {
    if (!heardAs) {
      const sounds = texts.map(soundsOf)
      heardAs = { sounds, idsWith: places(sounds) }
    }
    const sounds = soundsOf(word)
    const votes = new Map<string, number>()
    for (const id of heardAs.idsWith(sounds)) {
      const at = heardAs.sounds[id]!.indexOf(sounds)
      const written = texts[id]!.slice(at, at + word.length)
      // One name says more than all descriptions.
      votes.set(written, (votes.get(written) ?? 0) + (isInName(id, at) ? all.length : 1))
    }
    // Most often a single character is wrong.
    return [...votes].sort((a, b) => kept(b[0], word) - kept(a[0], word) || b[1] - a[1])[0]?.[0]
  }

  function correctWord(word: string) {
    if (written(word) || word.length < 2) return word
    return (
      soundingLike(word) ||
      // What is right in it says more than any further guess.
      partsOf(word).join(' ') ||
      [...slips(word)].find((slip) => idsWith(slip).length) ||
      word
    )
  }

  return {
    find(text) {
      const typed = wordsOf(text)
      // Who types nothing but signs finds nothing, not everything.
      if (!typed.length) return text.trim() ? [] : all
      const words = typed.flatMap((word) => written(word) || partsOf(word))
      const marks = new Uint16Array(all.length)
      const ids: number[] = []
      for (const word of words)
        for (const id of idsWith(word)) {
          if (!marks[id]) ids.push(id)
          marks[id]! += words.length + 1 + Number(isInName(id, texts[id]!.indexOf(word)))
        }
      return ids.sort((a, b) => marks[b]! - marks[a]! || a - b).map((id) => all[id]!)
    },
    correct(text) {
      const words = wordsOf(text)
      const corrected = words.map(correctWord)
      return corrected.some((word, n) => word !== words[n]) ? corrected.join(' ') : undefined
    },
  }
}

/** The index of a table of the store. What it indexes comes from the seed and stays as it is. */
export function indexOf<Row>(
  table: () => Map<number, Row>,
  fieldsOf: (row: Row) => readonly string[],
  isFound: (row: Row) => boolean = () => true,
) {
  const made = new WeakMap<Map<number, Row>, TextIndex<Row>>()
  return () => {
    const rows = table()
    const index = made.get(rows) ?? textIndex([...rows.values()].filter(isFound), fieldsOf)
    made.set(rows, index)
    return index
  }
}
