import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { md5 } from './md5'

test.each(['', 'a', '澜禾汇', 'x'.repeat(55), 'x'.repeat(56), 'x'.repeat(64), 'long '.repeat(200)])(
  'computes the digest of %j',
  (text) => {
    expect(md5(text)).toBe(createHash('md5').update(text).digest('hex'))
  },
)
