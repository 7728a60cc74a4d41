/*
 * Settles requests out of order to check which reply `remoteData` keeps and when it reports a
 * failure.
 */
import { expect, it } from 'vitest'
import { remoteData } from './remoteData'

it('shows the reply to the latest request, and keeps it if a later request fails', async () => {
  const page = remoteData<string>()
  expect(await page.load(Promise.resolve(false))).toBe(false)
  expect(page).toMatchObject({ data: null, isFailed: true })

  // The promise executor runs at once, so `answerFirst` already holds the resolver when the second
  // request overtakes the first.
  let answerFirst = (_reply: { data: string }) => {}
  const first = page.load(new Promise<{ data: string }>((done) => (answerFirst = done)))
  expect(page.isFailed).toBe(false)
  await page.load(Promise.resolve({ data: 'second' }))
  answerFirst({ data: 'first' })
  expect(await first).toBe(false)
  expect(page.data).toBe('second')

  // `data` is still "second", not null, so this failure leaves `isFailed` false.
  await page.load(Promise.resolve(false))
  expect(page).toMatchObject({ data: 'second', isFailed: false })
})
