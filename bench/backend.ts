import { fork } from 'node:child_process'
import { once } from 'node:events'
import { fileURLToPath } from 'node:url'
import { startServer } from '../server/server'

/** The backend in a process of its own, so that its work can be told from that of whoever measures it. */
export async function startBackend(port: number, app: string) {
  const child = fork(fileURLToPath(import.meta.url), [String(port), app])
  await once(child, 'message')
  return {
    url: `http://127.0.0.1:${port}`,
    /** How long it has worked so far, in ms. */
    async worked() {
      child.send('')
      const [{ user, system }] = (await once(child, 'message')) as [NodeJS.CpuUsage]
      return (user + system) / 1000
    },
    stop: () => child.kill(),
  }
}

export type Backend = Awaited<ReturnType<typeof startBackend>>

if (process.send) {
  const [port, app] = process.argv.slice(2)
  await startServer({ port: Number(port), host: '127.0.0.1', app: app! })
  process.on('message', () => process.send!(process.cpuUsage()))
  process.on('disconnect', () => process.exit())
  process.send('ready')
}
