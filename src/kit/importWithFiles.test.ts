// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { importWithFiles } from './importWithFiles'

it('keeps the order of style sheets although a later one arrives first', async () => {
  const replies: ((reply: Response) => void)[] = []
  vi.stubGlobal('fetch', () => new Promise((done) => replies.push(done)))
  void importWithFiles(async () => {}, ['card.css', 'page.css'])
  replies[1]!(new Response())
  await new Promise((done) => setTimeout(done))
  replies[0]!(new Response())
  await vi.waitFor(() =>
    expect(Array.from(document.querySelectorAll('link'), ({ href }) => href.split('/').at(-1))).toEqual([
      'card.css',
      'page.css',
    ]),
  )
})
