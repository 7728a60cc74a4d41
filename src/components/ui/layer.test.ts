// @vitest-environment jsdom
import { createApp, h, nextTick, reactive } from 'vue'
import { expect, it, vi } from 'vitest'
import Layer from './layer.vue'

function pageOfTwo() {
  const open = reactive({ first: false, second: false })
  const onBeside = vi.fn()
  const page = document.createElement('div')
  page.className = 'page'
  const layer = (name: keyof typeof open) => h(Layer, { open: open[name], onBeside }, () => name)
  createApp({ render: () => [layer('first'), layer('second')] }).mount(page)
  const layers = () => [...page.querySelectorAll<HTMLElement>('.layer')]
  return { open, onBeside, layers, page }
}

it('shows the layer that was opened last on top, whatever their order in the page', async () => {
  const { open, layers } = pageOfTwo()
  open.second = true
  await nextTick()
  open.first = true
  await nextTick()
  expect(layers().map((layer) => layer.textContent)).toEqual(['second', 'first'])
})

it('makes the page usable again when the last layer closes, whichever closes first', async () => {
  const { open, page } = pageOfTwo()
  const beneath = document.createElement('main')
  page.prepend(beneath)
  for (const last of ['first', 'second'] as const) {
    open.first = open.second = true
    await nextTick()
    expect(beneath.inert).toBe(true)
    open.first = last === 'first'
    open.second = last === 'second'
    await nextTick()
    expect(beneath.inert).toBe(true)
    open[last] = false
    await nextTick()
    expect([...page.children].some((one) => (one as HTMLElement).inert)).toBe(false)
  }
})

it('makes an element usable again even if it left the page while the layer was open', async () => {
  const { open, page } = pageOfTwo()
  const film = document.createElement('video')
  page.prepend(film)
  open.first = true
  await nextTick()
  expect(film.inert).toBe(true)
  document.createElement('div').append(film)
  open.first = false
  await nextTick()
  expect(film.inert).toBe(false)
})

it('ignores the second tap of the double tap that opened the layer', async () => {
  const { open, onBeside, layers } = pageOfTwo()
  open.first = true
  await nextTick()
  const tapAfter = (delay: number) => {
    const tap = new MouseEvent('click')
    Object.defineProperty(tap, 'timeStamp', { value: performance.now() + delay })
    layers()[0]!.dispatchEvent(tap)
  }
  tapAfter(150)
  expect(onBeside).not.toHaveBeenCalled()
  tapAfter(600)
  expect(onBeside).toHaveBeenCalledOnce()
})
