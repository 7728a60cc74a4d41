import { spawnSync } from 'node:child_process'

/** Path of the browser for browser tests and benchmarks. Without one, Playwright uses its own or says how to install it. */
export function chromiumPath(): string | undefined {
  const { stdout } = spawnSync('command -v chromium || command -v google-chrome', {
    shell: true,
    encoding: 'utf8',
  })
  return process.env.CHROMIUM || stdout.trim() || undefined
}
