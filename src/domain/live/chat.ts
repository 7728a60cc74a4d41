import { abbreviate } from '../characters'

/** Characters of a long name that are kept. Senders and receivers use the same number. */
const MAX_NAME_LENGTH = 8
const MAX_LINES = 100
const colours = ['#8ce6b7', '#ff98c4', '#fff799', '#ff9a84']

export interface ChatLine {
  /** Distinguishes lines with the same text. */
  id: number
  username: string
  content: string
  colour: string
  /** Whether the chat offers to send the line again. */
  isUnsent: boolean
}

export const shortName = (name: string) => abbreviate(name, MAX_NAME_LENGTH)

let lastId = 0

/** Adds a line to the chat of a room and removes the oldest one above the maximum. */
export function addLine(lines: ChatLine[], username: string, content: string): ChatLine {
  const colour = colours[Math.floor(Math.random() * colours.length)]!
  lines.push({ id: ++lastId, username: shortName(username), content, colour, isUnsent: false })
  if (lines.length > MAX_LINES) lines.shift()
  return lines.at(-1)!
}
