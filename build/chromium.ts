import { spawnSync } from 'node:child_process'

/** Without a path, Playwright uses its own browser or says how to install it. */
export function chromiumPath(): string | undefined {
  const { stdout } = spawnSync('command -v chromium || command -v google-chrome', {
    shell: true,
    encoding: 'utf8',
  })
  return process.env.CHROMIUM || stdout.trim() || undefined
}
