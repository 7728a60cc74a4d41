import { execFileSync, spawnSync } from 'node:child_process'
import { symlinkSync } from 'node:fs'
import { mkdir, mkdtemp } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'

const options = ['--logLevel', 'warn', '--manifest', '--emptyOutDir', '--outDir']
const vite = (cwd: string, dist: string, more: string[] = []) =>
  execFileSync('npx', ['vite', 'build', ...options, dist, ...more], { cwd, stdio: 'inherit' })

export function buildApp(temporary: string) {
  const dist = join(temporary, 'dist')
  vite('.', dist)
  return dist
}

export const isCommit = (name: string) =>
  spawnSync('git', ['rev-parse', '--verify', '--quiet', `${name}^{commit}`]).status === 0

/** Path of the app of an earlier commit. The same server serves both builds. */
export const EARLIER_PATH = 'before'

export async function buildEarlier(temporary: string, commit: string) {
  const source = join(temporary, 'source')
  await mkdir(source)
  execFileSync('tar', ['x', '-C', source], {
    input: execFileSync('git', ['archive', commit], { maxBuffer: 2 ** 30 }),
  })
  symlinkSync(resolve('node_modules'), join(source, 'node_modules'))
  vite(source, join(temporary, 'dist', EARLIER_PATH), ['--base', `/${EARLIER_PATH}/`])
}

export const temporaryFolder = () => mkdtemp(join(tmpdir(), 'bench-'))
