/** An MP4 file consists of boxes, each [size][type][content], which can contain further boxes. */
export interface Box {
  type: string
  /** Position of its first byte, and of the first byte after it. */
  at: number
  end: number
}

const HEADER_SIZE = 8

export function* boxes(data: Buffer, from = 0, to = data.length): Generator<Box> {
  for (let at = from; at + HEADER_SIZE <= to;) {
    const shortSize = data.readUInt32BE(at)
    // 1 means that the size needs 64 bits and follows the type.
    const size = shortSize === 1 && at + 16 <= to ? Number(data.readBigUInt64BE(at + HEADER_SIZE)) : shortSize
    if (size < HEADER_SIZE) return
    yield { type: data.toString('latin1', at + 4, at + HEADER_SIZE), at, end: at + size }
    at += size
  }
}

export const childrenOf = (data: Buffer, box: Box) => [...boxes(data, box.at + HEADER_SIZE, box.end)]

/** Throws if the box is missing or incomplete, for example because the data are no film. */
export function findBox(data: Buffer, box: Box, ...path: string[]): Box {
  return path.reduce((found, type) => {
    const next = childrenOf(data, found).find((one) => one.type === type)
    if (!next || next.end > found.end) throw new Error(`no ${type} in ${found.type}`)
    return next
  }, box)
}

export const fileBox = (data: Buffer): Box => ({ type: 'file', at: -HEADER_SIZE, end: data.length })

export function createBox(type: string, ...parts: Buffer[]): Buffer {
  const head = Buffer.alloc(HEADER_SIZE)
  head.writeUInt32BE(HEADER_SIZE + parts.reduce((sum, { length }) => sum + length, 0))
  head.write(type, 4, 'latin1')
  return Buffer.concat([head, ...parts])
}

export function uint32List(list: number[]): Buffer {
  const data = Buffer.alloc(list.length * 4)
  list.forEach((word, index) => data.writeUInt32BE(word, index * 4))
  return data
}

/** Whether the times in the record have 64 bits. */
export const hasLongDates = (data: Buffer, { at }: Box) => data[at + HEADER_SIZE] === 1

/** Position of a field after the two dates of a record, which is further back if these have 64 bits. */
export const positionAfterDates = (data: Buffer, record: Box, position: number) =>
  record.at + position + (hasLongDates(data, record) ? 8 : 0)
