import { build } from 'vite'
import { expect, test } from 'vitest'

test('no file of the backend needs itself before it has loaded', async () => {
  const circles: string[] = []
  await build({
    configFile: false,
    logLevel: 'silent',
    resolve: { alias: { '@': '/src' } },
    build: {
      ssr: 'server/main.ts',
      write: false,
      rolldownOptions: {
        checks: { circularDependency: true },
        onLog: (_level, { code, message }) => void (code === 'CIRCULAR_DEPENDENCY' && circles.push(message)),
      },
    },
  })
  expect(circles).toEqual([])
})
