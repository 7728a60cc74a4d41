import type { Drawing, Part } from './drawing'

function wrappedLines(node: Text) {
  const lines: { text: string; box: DOMRect }[] = []
  const range = document.createRange()
  for (let at = 0; at < node.length; at++) {
    range.setStart(node, at)
    range.setEnd(node, at + 1)
    const box = range.getBoundingClientRect()
    const last = lines.at(-1)
    if (!box.width) continue
    if (last && Math.abs(last.box.top - box.top) < 2) {
      last.text += node.data[at]
      last.box = new DOMRect(last.box.x, last.box.y, box.right - last.box.x, last.box.height)
    } else lines.push({ text: node.data[at]!, box })
  }
  return lines
}

/** Describes the upper part of an element as a drawing: its background colours, pictures and texts, in their places. */
export function pageDrawing(element: HTMLElement, maxHeight: number): Drawing {
  const frame = element.getBoundingClientRect()
  const height = Math.min(frame.height, maxHeight)
  const parts: Part[] = []
  const place = ({ left, top, width, height }: DOMRect) => ({
    x: left - frame.left,
    y: top - frame.top,
    width,
    height,
  })
  const isOutside = (box: DOMRect) =>
    !box.width || !box.height || box.top - frame.top >= height || box.left >= frame.right

  function addElement(one: Element) {
    const box = one.getBoundingClientRect()
    if (isOutside(box)) return
    const style = getComputedStyle(one)
    const corner = Math.min(parseFloat(style.borderRadius) || 0, box.height / 2)
    if (one instanceof HTMLImageElement) {
      const around = parseFloat(getComputedStyle(one.parentElement!).borderRadius) || 0
      // A radius of 50% is half the width here.
      const isRound = getComputedStyle(one.parentElement!).borderRadius === '50%'
      const src = one.currentSrc || one.src
      return parts.push({ kind: 'picture', src, corner: isRound ? box.width / 2 : around, ...place(box) })
    }
    const hasEdge = parseFloat(style.borderTopWidth) > 0
    const hasGround = !/^rgba\(.*, 0\)$|^transparent$/.test(style.backgroundColor)
    if (hasGround || hasEdge)
      parts.push({
        kind: 'ground',
        colour: style.backgroundColor,
        corner,
        ...(hasEdge && { edge: style.borderTopColor }),
        ...place(box),
      })
    for (const node of one.childNodes) {
      if (node instanceof Element) addElement(node)
      if (node instanceof Text) addText(node, style, box)
    }
  }

  function addText(node: Text, style: CSSStyleDeclaration, around: DOMRect) {
    const size = parseFloat(style.fontSize)
    for (const { text, box } of wrappedLines(node)) {
      // Skips lines that are outside the drawing or below the edge of their element.
      if (isOutside(box) || box.top >= around.bottom - 2) continue
      const { x, y, width, height } = place(box)
      const colour = style.color
      const bold = Number(style.fontWeight) >= 600 ? ({ bold: true } as const) : {}
      parts.push({
        kind: 'text',
        text,
        x,
        y: y + height / 2 + size * 0.36,
        width: width + size,
        size,
        colour,
        ...bold,
      })
      if (style.textDecorationLine.includes('line-through'))
        parts.push({ kind: 'ground', colour, x, y: y + height / 2, width, height: 1 })
    }
  }

  addElement(element)
  return { width: frame.width, height, corner: 0, parts }
}
