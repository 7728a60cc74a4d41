import type { PayoutAccount } from '../../src/contract/userlive'
import { text } from '../buying/input'
import { refuse, type Handlers } from '../call'
import { store, type User } from '../store'
import type { Payout } from './records'
import { makePrivate, ownPicture, privateAddress } from '../uploads'

export const payoutAccount = ({ id }: User) => store.payouts.find(({ userId }) => userId === id)

/** Covers the characters from one place to another, counted from 1. */
const covered = (value: string, from: number, to: number) =>
  value.length < from ? value : value.slice(0, from - 1) + '*'.repeat(to - from + 1) + value.slice(to)

/** What its owner sees of it: enough to know it by, and no more. */
export function payoutOf(user: User, now: number): PayoutAccount {
  const {
    name = '',
    idCard = '',
    mobile = '',
    bank = '',
    account = '',
    front,
    back,
  } = payoutAccount(user) ?? ({} as Partial<Payout>)
  return {
    bank_username: covered(name, 2, 2),
    id_card: covered(idCard, 5, 14),
    bank_mobile: covered(mobile, 4, 7),
    bank_name: bank,
    bank_account: covered(account, 9, 12),
    id_card_front_img: privateAddress(front, now),
    id_card_back_img: privateAddress(back, now),
  }
}

export const payouts: Handlers = {
  'userlive.info'(fields, call) {
    const user = call.member()
    const told = {
      name: text(fields.name, 50),
      idCard: text(fields.id_card, 30),
      mobile: text(fields.mobile, 20),
      bank: text(fields.bank_name, 50),
      account: text(fields.bank_account, 40),
      front: ownPicture(fields.id_card_front_img, user.id),
      back: ownPicture(fields.id_card_back_img, user.id),
    }
    if (!Object.values(told).every(Boolean)) refuse('请填写完整信息')
    const known = payoutAccount(user)
    // The same again is a request whose reply got lost.
    if (known?.account === told.account && known.idCard === told.idCard) return null
    if (known) refuse('账户信息暂不支持修改')
    store.payouts.push({ userId: user.id, ...told })
    makePrivate(told.front)
    makePrivate(told.back)
    return null
  },
}
