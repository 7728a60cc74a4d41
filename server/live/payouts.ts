import type { PayoutAccount } from '../../src/contract/userlive'
import { MAX_NAME_LENGTH } from '../../src/domain/characters'
import { maskAccount } from '../../src/domain/live/anchor'
import { readText } from '../buying/input'
import { refuse, type Handlers } from '../call'
import { refuseChange } from '../refuseChange'
import { store, type User } from '../store'
import type { Payout } from './records'
import { makePrivate, ownPicture, privateAddress } from '../uploads'

export const payoutAccount = ({ id }: User) => store.payouts.find(({ userId }) => userId === id)

export function maskedAccount(user: User, now: number): PayoutAccount {
  const {
    name = '',
    idCard = '',
    mobile = '',
    bank = '',
    account = '',
    front,
    back,
  } = payoutAccount(user) ?? ({} as Partial<Payout>)
  return maskAccount({
    bank_username: name,
    id_card: idCard,
    bank_mobile: mobile,
    bank_name: bank,
    bank_account: account,
    id_card_front_img: privateAddress(front, now),
    id_card_back_img: privateAddress(back, now),
  })
}

export const payouts: Handlers = {
  'userlive.info'(fields, call) {
    const user = call.requireUser()
    const entered = {
      name: readText(fields.name, MAX_NAME_LENGTH),
      idCard: readText(fields.id_card, 30),
      mobile: readText(fields.mobile, 20),
      bank: readText(fields.bank_name, 50),
      account: readText(fields.bank_account, 40),
      front: ownPicture(fields.id_card_front_img, user.id),
      back: ownPicture(fields.id_card_back_img, user.id),
    }
    if (!Object.values(entered).every(Boolean)) refuse('请填写完整信息')
    const saved = payoutAccount(user)
    if (saved) return refuseChange(saved, entered, '账户信息暂不支持修改')
    store.payouts.push({ userId: user.id, ...entered })
    makePrivate(entered.front)
    makePrivate(entered.back)
  },
}
