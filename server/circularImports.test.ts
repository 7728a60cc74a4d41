import { build } from 'vite'
import { expect, test } from 'vitest'

test('the trial backend has no circular imports', async () => {
  const cycles: string[] = []
  await build({
    configFile: false,
    logLevel: 'silent',
    resolve: { alias: { '@': '/src' } },
    build: {
      ssr: 'server/main.ts',
      write: false,
      rolldownOptions: {
        checks: { circularDependency: true },
        onLog: (_level, { code, message }) => void (code === 'CIRCULAR_DEPENDENCY' && cycles.push(message)),
      },
    },
  })
  expect(cycles).toEqual([])
})
