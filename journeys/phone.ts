import { spawn } from 'node:child_process'
import { test as base } from '@playwright/test'

const FIRST_PORT = Number(process.env.JOURNEY_PORT ?? 5400)

interface Backend {
  url: string
  post(path: string, body?: unknown): Promise<unknown>
  /** The last login code sent to a number. */
  code(mobile: string): Promise<string>
}

/**
 * Each worker has a backend of its own, back at its seed before each test. With SOURCE=1 the app comes straight
 * from its sources, without a build.
 */
export const test = base.extend<{ freshSeed: void }, { backend: Backend }>({
  backend: [
    async ({}, use, worker) => {
      const port = FIRST_PORT + worker.parallelIndex * 10
      const args = ['tsx', 'server/main.ts', ...(process.env.SOURCE ? ['--dev'] : [])]
      const server = spawn('npx', args, { env: { ...process.env, PORT: String(port) }, detached: true })
      server.stderr.on('data', (data) => console.error(String(data)))
      await new Promise<void>((ready, failed) => {
        server.stdout.once('data', () => ready())
        server.once('exit', (code) => failed(new Error(`The backend ended with ${code}`)))
      })
      const url = `http://127.0.0.1:${port}`
      await use({
        url,
        async post(path, body) {
          const reply = await fetch(url + path, {
            method: 'POST',
            headers: { 'Content-Type': 'application/json' },
            body: JSON.stringify(body ?? {}),
          })
          return reply.json()
        },
        async code(mobile) {
          const reply = (await (await fetch(`${url}/dev/sms?mobile=${mobile}`)).json()) as { code: string }
          return reply.code
        },
      })
      process.kill(-server.pid!)
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ backend }, use) => use(backend.url),
  freshSeed: [
    async ({ backend }, use) => {
      await backend.post('/dev/reset')
      await use()
    },
    { auto: true },
  ],
})

export { expect } from '@playwright/test'
