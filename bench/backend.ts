import { fork } from 'node:child_process'
import { once } from 'node:events'
import { fileURLToPath } from 'node:url'

/** Starts the server in a process of its own, so that its CPU time can be measured separately. */
export async function startBackend(port: number, app: string) {
  const child = fork(fileURLToPath(new URL('backendProcess.ts', import.meta.url)), [String(port), app])
  await once(child, 'message')
  return {
    url: `http://127.0.0.1:${port}`,
    /** CPU time since the start of the process, in ms. */
    async cpuTime() {
      child.send('')
      const [{ user, system }] = (await once(child, 'message')) as [NodeJS.CpuUsage]
      return (user + system) / 1000
    },
    stop: () => child.kill(),
  }
}

export type Backend = Awaited<ReturnType<typeof startBackend>>
