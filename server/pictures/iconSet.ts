import { closeSync, openSync, readFileSync, readSync } from 'node:fs'
import { createRequire } from 'node:module'

const MARK = Buffer.from('"body":')

/** Reads single icons from an icon set. The file is not parsed, but scanned once for the position of each icon. */
export function iconSet(packageName: string) {
  const path = createRequire(import.meta.url).resolve(`${packageName}/icons.json`)
  let places: Map<string, [from: number, length: number]> | undefined

  function scan() {
    const file = readFileSync(path)
    const found = new Map<string, [number, number]>()
    for (let at = file.indexOf(MARK); at >= 0;) {
      const next = file.indexOf(MARK, at + MARK.length)
      const before = file.toString('latin1', Math.max(0, at - 120), at)
      const name = /"([^"]+)":\s*\{\s*$/.exec(before)?.[1]
      if (name) found.set(name, [at + MARK.length, (next < 0 ? file.length : next) - at - MARK.length])
      at = next
    }
    return found
  }

  return (name: string): string | undefined => {
    places ??= scan()
    const place = places.get(name)
    if (!place) return undefined
    const [from, length] = place
    const slice = Buffer.alloc(length)
    const file = openSync(path, 'r')
    readSync(file, slice, 0, length, from)
    closeSync(file)
    const text = /"(?:[^"\\]|\\.)*"/.exec(slice.toString())?.[0]
    return text && (JSON.parse(text) as string)
  }
}
