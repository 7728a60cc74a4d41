import { shortened } from '../characters'

/** The app and the room agree on so many letters. */
const NAME = 8
const MOST = 100
const colours = ['#8ce6b7', '#ff98c4', '#fff799', '#ff9a84']

export interface ChatLine {
  /** Tells lines apart that say the same. */
  id: number
  username: string
  content: string
  colour: string
  /** Nobody else has seen it. */
  isUnsent: boolean
}

export const shortName = (name: string) => shortened(name, NAME)

let lastId = 0

/** Adds a line to what is said in a room, which remembers the latest hundred. */
export function addLine(lines: ChatLine[], username: string, content: string): ChatLine {
  const colour = colours[Math.floor(Math.random() * colours.length)]!
  lines.push({ id: ++lastId, username: shortName(username), content, colour, isUnsent: false })
  if (lines.length > MOST) lines.shift()
  return lines.at(-1)!
}
