import { spawnSync } from 'node:child_process'

/** The browser that journeys and bench drive. */
export function chromiumPath() {
  const { stdout } = spawnSync('command -v chromium || command -v google-chrome', {
    shell: true,
    encoding: 'utf8',
  })
  const path = process.env.CHROMIUM ?? stdout.trim()
  if (path) return path
  console.error('No Chromium found. Install it, or name another browser of its kind with CHROMIUM=…')
  process.exit(1)
}
