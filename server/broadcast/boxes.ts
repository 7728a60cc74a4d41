/** Reading an MP4 file: it consists of boxes, each [size][type][content], which may hold boxes again. */
export interface Box {
  type: string
  /** Where it begins, and the first byte after it. */
  at: number
  end: number
}

const HEAD = 8

export function* boxes(data: Buffer, from = 0, to = data.length): Generator<Box> {
  for (let at = from; at + HEAD <= to;) {
    const told = data.readUInt32BE(at)
    // 1: too long for this field, and told behind the type.
    const size = told === 1 && at + 16 <= to ? Number(data.readBigUInt64BE(at + HEAD)) : told
    if (size < HEAD) return
    yield { type: data.toString('latin1', at + 4, at + HEAD), at, end: at + size }
    at += size
  }
}

export const childrenOf = (data: Buffer, box: Box) => [...boxes(data, box.at + HEAD, box.end)]

/** The box that this path leads to. Whoever sends something else is refused with an error. */
export function inside(data: Buffer, box: Box, ...path: string[]): Box {
  return path.reduce((found, type) => {
    const next = childrenOf(data, found).find((one) => one.type === type)
    if (!next || next.end > found.end) throw new Error(`no ${type} in ${found.type}`)
    return next
  }, box)
}

export const whole = (data: Buffer): Box => ({ type: 'file', at: -HEAD, end: data.length })

export function box(type: string, ...parts: Buffer[]): Buffer {
  const head = Buffer.alloc(HEAD)
  head.writeUInt32BE(HEAD + parts.reduce((sum, { length }) => sum + length, 0))
  head.write(type, 4, 'latin1')
  return Buffer.concat([head, ...parts])
}

export function words(list: number[]): Buffer {
  const data = Buffer.alloc(list.length * 4)
  list.forEach((word, index) => data.writeUInt32BE(word, index * 4))
  return data
}

/** Records of the second version hold longer dates before what follows them. */
export const isLong = (data: Buffer, { at }: Box) => data[at + HEAD] === 1
