import { mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join, relative, resolve } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, gzip } from 'node:zlib'
import type { Plugin } from 'vite'

const COMPRESSIBLE = /\.(html|js|css|json|svg|wasm)$/
const compressors = { br: promisify(brotliCompress), gz: promisify(gzip) }

/**
 * Folder for the new release. It is inside the folder of the app, so that files can be moved by renaming them. The
 * server does not send files whose path begins with a dot.
 */
const NEXT_FOLDER = '.next'
const LIST_FILE = 'releases.json'

/** How long apps that are still open may need the files of a replaced release, in ms. */
const MAX_AGE = 28 * 24 * 60 * 60 * 1000
/** Maximum number of releases whose files are kept, so that frequent builds do not fill the disk. */
const MAX_RELEASES = 20

interface Release {
  at: number
  assets: string[]
}

const isAsset = (name: string) => name.startsWith('assets/')
const uncompressedName = (name: string) => name.replace(/\.(br|gz)$/, '')

async function filesIn(folder: string) {
  const found = await readdir(folder, { recursive: true, withFileTypes: true })
  return found
    .filter((one) => one.isFile())
    .map(({ parentPath, name }) => relative(folder, join(parentPath, name)))
    .sort()
}

/** Writes compressed copies next to the files, so that the server does not have to compress them for each request. */
async function compressFiles(folder: string) {
  const names = (await filesIn(folder)).filter((name) => COMPRESSIBLE.test(name))
  const copies = names.flatMap((name) =>
    Object.entries(compressors).map(async ([ending, pack]) => {
      const file = join(folder, name)
      await writeFile(`${file}.${ending}`, await pack(await readFile(file)))
    }),
  )
  await Promise.all(copies)
}

/** The releases whose files are kept, the latest first. */
async function releasesInUse(latest: Release, folder: string, existing: string[]) {
  const known = await readFile(join(folder, LIST_FILE), 'utf8').then(
    (text) => JSON.parse(text) as Release[],
    () => [{ at: latest.at, assets: existing.filter(isAsset) }],
  )
  const isOther = ({ assets }: Release) => String(assets) !== String(latest.assets)
  return (
    [latest, ...known.filter(isOther)]
      .slice(0, MAX_RELEASES)
      // A release was in use until the next one replaced it.
      .filter((_, nth, all) => !nth || all[nth - 1]!.at > latest.at - MAX_AGE)
  )
}

/** Replaces the current release with the new one. Files are moved as a whole, because the app is in use meanwhile. */
export async function installRelease(folder: string, at = Date.now()) {
  const next = join(folder, NEXT_FOLDER)
  const files = await filesIn(next)
  const existing = (await filesIn(folder)).filter((name) => !name.startsWith(NEXT_FOLDER))
  const assets = files.filter(isAsset)
  const latest = { at, assets: assets.filter((name) => uncompressedName(name) === name) }
  const releases = await releasesInUse(latest, folder, existing)
  await writeFile(join(next, LIST_FILE), JSON.stringify(releases))
  // Assets are moved first, because index.html refers to them.
  const others = [...files.filter((name) => !isAsset(name)), LIST_FILE]
  for (const name of [...assets, ...others]) {
    await mkdir(dirname(join(folder, name)), { recursive: true })
    await rename(join(next, name), join(folder, name))
  }
  const kept = new Set([...others, ...releases.flatMap(({ assets }) => assets)])
  const outdated = existing.filter((name) => !kept.has(name) && !kept.has(uncompressedName(name)))
  await Promise.all([NEXT_FOLDER, ...outdated].map((name) => rm(join(folder, name), { recursive: true })))
}

/** Builds next to the current release and replaces it when the build is complete. */
export function release(): Plugin {
  let folder = ''
  return {
    name: 'release',
    apply: 'build',
    config({ root = '.', build = {} }) {
      folder = resolve(root, build.outDir ?? 'dist')
      return { build: { outDir: join(folder, NEXT_FOLDER), emptyOutDir: true } }
    },
    writeBundle: {
      order: 'post',
      async handler() {
        await compressFiles(join(folder, NEXT_FOLDER))
        await installRelease(folder)
      },
    },
  }
}
