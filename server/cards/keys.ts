import { randomInt, randomUUID } from 'node:crypto'
import { readText } from '../buying/input'
import { refuse } from '../call'
import { store, type User } from '../store'
import type { Keys, SubscriptionCard } from './records'

const MAX_ATTEMPTS = 10
const RETRY_DELAY = 15 * 60

export const randomDigits = (length: number) => Array.from({ length }, () => randomInt(10)).join('')

/** The app recognises a subscription card by the length of its number. */
export function newSubscriptionCard(goodsId: number, orderId?: string): SubscriptionCard {
  const code = `DY${randomDigits(8)}`
  if (store.subscriptionCards.has(code)) return newSubscriptionCard(goodsId, orderId)
  return { code, pwd: randomDigits(8), goodsId, orderId, sign: randomUUID() }
}

/**
 * Returns the card of a number if the password is right. Allows only a few wrong attempts, and refuses unknown numbers
 * with the same message, so that nobody can find out which ones exist.
 */
export function checkPassword<Found extends { keys: Keys }>(
  found: Found | undefined,
  { pwd }: { pwd: unknown },
  { id }: User,
  now: number,
): Found {
  const known = store.cardTries.get(id)
  const tries = known && now < known.until ? known : { left: MAX_ATTEMPTS, until: now + RETRY_DELAY }
  if (!tries.left) refuse('输入错误次数过多，请15分钟后再试')
  if (found && found.keys.pwd === readText(pwd)) return found
  store.cardTries.set(id, { ...tries, left: tries.left - 1 })
  return refuse('卡号或密码错误，请核对后再试')
}
