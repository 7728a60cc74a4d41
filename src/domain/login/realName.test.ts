import { expect, test } from 'vitest'
import { verificationOf } from './realName'

test.each([
  ['nothing handed in', {}, 'quiet', true],
  ['a card that nobody has looked at', { id_card_count: 1 }, 'waits', false],
  ['a card that was accepted', { id_card_count: 1, real_authentication_status: 1 }, 'good', false],
  ['a card that was refused', { id_card_count: 1, real_authentication_status: -1 }, 'bad', true],
])('verification by real name: %s', (_state, user, tone, begins) => {
  expect(verificationOf(user)).toMatchObject({ tone, begins })
})
