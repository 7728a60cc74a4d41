import { spawnSync } from 'node:child_process'
import { copyFileSync, mkdtempSync, readdirSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'
import { openDatabase } from './database'
import { findPortProblem } from './network'

const newFolder = () => mkdtempSync(join(tmpdir(), 'shop-'))

function open(folder: string) {
  const database = openDatabase(folder)
  onTestFinished(() => database.close())
  return database
}

async function freePorts(port = 5300): Promise<number> {
  const isTaken = (await findPortProblem(port, '127.0.0.1')) ?? (await findPortProblem(port + 1, '127.0.0.1'))
  return isTaken ? freePorts(port + 2) : port
}

it('refuses a second server for the same folder, and leaves the folder unchanged', async () => {
  const folder = newFolder()
  open(folder)
  const before = readdirSync(folder)
  const env = { ...process.env, HOST: '127.0.0.1', PORT: String(await freePorts()), DATA: folder }
  const start = spawnSync(process.execPath, ['--import', 'tsx', 'server/main.ts'], { env, timeout: 30_000 })
  expect(String(start.stderr)).toContain(`Another backend keeps its data in ${folder}`)
  expect(start.status).toBe(1)
  expect(readdirSync(folder)).toEqual(before)
}, 40_000)

it('saved data are complete even if a crash deletes the database log', () => {
  const [folder, crashed] = [newFolder(), newFolder()]
  open(folder).save({ orders: ['paid'] })
  copyFileSync(join(folder, 'store.db'), join(crashed, 'store.db'))
  expect(open(crashed).loaded).toEqual({ orders: ['paid'] })
})
