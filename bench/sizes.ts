import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'

interface Chunk {
  file: string
  name?: string
  imports?: string[]
  isEntry?: boolean
}

type Manifest = Record<string, Chunk>

/**
 * Sizes of the scripts in kB, gzipped: those for the start and the home page, those that pages share, and what each
 * page adds to both.
 */
export async function scriptSizes(dist: string) {
  const manifest = JSON.parse(await readFile(join(dist, '.vite/manifest.json'), 'utf8')) as Manifest
  const keys = Object.keys(manifest)

  function withImports(key: string, found = new Set<string>()) {
    if (found.has(key)) return found
    found.add(key)
    manifest[key]?.imports?.forEach((one) => withImports(one, found))
    return found
  }

  const sizes = new Map<string, number>()
  async function totalSize(wanted: Iterable<string>) {
    let total = 0
    for (const key of wanted) {
      const { file } = manifest[key]!
      if (!sizes.has(file)) sizes.set(file, gzipSync(await readFile(join(dist, file))).length / 1000)
      total += sizes.get(file)!
    }
    return total
  }

  const start = withImports(keys.find((key) => manifest[key]!.isEntry)!)
  const shared = keys.filter((key) => manifest[key]!.name === 'shared' && manifest[key]!.file.endsWith('.js'))
  const known = new Set([...start, ...shared])
  const pages = await Promise.all(
    keys
      .filter((key) => /^src\/(pages|pages-boost|pages-live|topic|b2b)\/(?!.*\/parts\/).*\.vue$/.test(key))
      .map(async (key) => ({
        page: key,
        kB: await totalSize([...withImports(key)].filter((one) => !known.has(one))),
      })),
  )
  return {
    start: await totalSize(start),
    shared: await totalSize(shared),
    pages: pages.sort((one, other) => other.kB - one.kB),
  }
}
