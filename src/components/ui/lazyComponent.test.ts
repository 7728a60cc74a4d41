// @vitest-environment jsdom
import { createApp, h } from 'vue'
import { expect, it } from 'vitest'
import { hideToast, uiState } from '@/kit/ui'
import { lazyComponent, withLoadedRef } from './lazyComponent'

const Sheet = { data: () => ({ isOpen: false }), methods: { show }, render: () => h('i') }
function show(this: { isOpen: boolean }) {
  this.isOpen = true
}
type Shown = new () => { isOpen: boolean; show(): void }

function pageWith(load: () => Promise<{ default: typeof Sheet }>) {
  const app = createApp({ render: () => h(lazyComponent(load), { ref: 'sheet' }) })
  return [app.mount(document.createElement('div')), app] as const
}

it('opens a sheet as soon as its code has loaded', async () => {
  let bring: (code: { default: typeof Sheet }) => void
  const [page] = pageWith(() => new Promise((done) => (bring = done)))
  const opened = withLoadedRef<Shown>(page, 'sheet', (it) => it.show())
  expect(uiState.opening).toBe(1)
  await new Promise((done) => setTimeout(done))
  bring!({ default: Sheet })
  await opened
  expect(page.$refs.sheet).toMatchObject({ isOpen: true })
  expect(uiState.opening).toBe(0)
})

it.each([
  ['shows a message if the code cannot be loaded', false, '网络错误,请重试'],
  ['shows none if the user has left the page', true, undefined],
])('%s', async (_, hasLeft, message) => {
  hideToast()
  const [page, app] = pageWith(() => Promise.reject(new Error('offline')))
  if (hasLeft) app.unmount()
  await withLoadedRef<Shown>(page, 'sheet', (it) => it.show())
  expect(uiState.toast?.text).toBe(message)
})
