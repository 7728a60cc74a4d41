import { spawn, spawnSync, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, readdirSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'
import { hindrance } from './network'

const TSX = ['--import', 'tsx']

/** Asks for the folder at a word, tells who has it, and stays. */
const ASKER = `
  import { lockFolder } from './server/lock'
  process.on('message', (folder) => process.send(lockFolder(folder) ?? process.pid))
  process.send(0)`

const heard = async (asker: ChildProcess) => (await once(asker, 'message'))[0] as number

async function newAsker() {
  const args = [...TSX, '--input-type=module', '--eval', ASKER]
  const asker = spawn(process.execPath, args, { stdio: ['ignore', 'inherit', 'inherit', 'ipc'] })
  onTestFinished(() => void asker.kill())
  await heard(asker)
  return asker
}

async function freePorts(port = 5300): Promise<number> {
  const isTaken = (await hindrance(port, '127.0.0.1')) ?? (await hindrance(port + 1, '127.0.0.1'))
  return isTaken ? freePorts(port + 2) : port
}

it('a folder has one backend: after a crash one of those who ask at once, and a further start leaves it alone', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'shop-'))
  const ask = (asker: ChildProcess) => (asker.send(folder), heard(asker))
  const [crashed, ...others] = await Promise.all([newAsker(), newAsker(), newAsker(), newAsker()])
  expect(await ask(crashed)).toBe(crashed.pid)
  crashed.kill('SIGKILL')
  await once(crashed, 'exit')

  const holders = await Promise.all(others.map(ask))
  expect(others.filter(({ pid }) => holders.includes(pid!))).toHaveLength(1)

  const before = readdirSync(folder, { recursive: true })
  const env = { ...process.env, HOST: '127.0.0.1', PORT: String(await freePorts()), DATA: folder }
  const start = spawnSync(process.execPath, [...TSX, 'server/main.ts'], { env, timeout: 30_000 })
  expect(String(start.stderr)).toContain(`Another backend (process ${holders[0]})`)
  expect(start.status).toBe(1)
  expect(readdirSync(folder, { recursive: true })).toEqual(before)
}, 60_000)
