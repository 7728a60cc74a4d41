import { fork } from 'node:child_process'
import { once } from 'node:events'
import { fileURLToPath } from 'node:url'

/** The backend in a process of its own, so that its work can be told from that of whoever measures it. */
export async function startBackend(port: number, app: string) {
  const child = fork(fileURLToPath(new URL('backendProcess.ts', import.meta.url)), [String(port), app])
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
