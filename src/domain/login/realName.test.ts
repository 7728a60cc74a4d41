/*
 * Checks which texts `verificationOf` selects for each stage, and whether a new application can
 * start.
 */
import { expect, test } from 'vitest'
import { verificationOf } from './realName'

// The empty user relies on the defaults: both fields count as 0.
test.each([
  ['before an application', {}, 'quiet', true],
  ['during the review', { id_card_count: 1 }, 'waits', false],
  ['after the approval', { id_card_count: 1, real_authentication_status: 1 }, 'good', false],
  ['after a refusal', { id_card_count: 1, real_authentication_status: -1 }, 'bad', true],
])('shows the real-name verification %s', (_state, user, tone, canStart) => {
  expect(verificationOf(user)).toMatchObject({ tone, canStart: canStart })
})
