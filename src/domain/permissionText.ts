interface LinePiece {
  /** "break": the line ends at a line break of the text. */
  type: 'text' | 'break'
  content: string
}

const CHARACTER = 14
const FULL_WIDTH = /[\u4e00-\u9fa5\ufe30-\uffa0]/
const WORD = /[a-z0-9]/i

/** Splits a text into lines of about `width`. Each character takes 14 units. Tries not to divide Latin words. */
export function splitPermissionText(text: string, width: number): LinePiece[] {
  const pieces: LinePiece[] = []
  let start = 0
  let used = 0
  /** Latin letters and digits that are not included in `used` yet. */
  let word = 0

  function end(type: LinePiece['type'], at: number, next = at) {
    if (type === 'break' || at > start) pieces.push({ type, content: text.slice(start, at) })
    start = next
    used = 0
  }

  for (let at = 0; at < text.length; at++) {
    const character = text[at]!
    const newline = character === '\n' ? 1 : text.startsWith('\\n', at) ? 2 : 0
    if (newline) {
      end('break', at, at + newline)
      at += newline - 1
      word = 0
    } else if (WORD.test(character)) {
      word++
      if (used + word * CHARACTER <= width) continue
      end('text', at + 1 - word)
      used = word * CHARACTER
      word = 0
    } else {
      const isFullWidth = FULL_WIDTH.test(character)
      const added = (isFullWidth ? word + 1 : 1) * CHARACTER
      if (used + added > width) {
        end('text', at)
        used = CHARACTER
      } else used += added
      if (isFullWidth) word = 0
    }
  }
  end('text', text.length)
  return pieces
}
