import type { AnchorRecord } from '@/contract/userlive'
import { charactersOf } from '../characters'

const emptyAnchor: AnchorRecord = {
  id: 0,
  user_id: 0,
  nickname: '',
  avatar: '',
  total_viewer: 0,
  total_new_fans: 0,
  total_duration: 0,
  total_number: 0,
  is_lock: 0,
  start_lock_at: 0,
  end_lock_at: 0,
  authentication_at: 0,
  bank_username: '',
  id_card: '',
  bank_mobile: '',
  bank_name: '',
  bank_account: '',
  id_card_front_img: '',
  id_card_back_img: '',
}

/** The server may send no record. */
export const anchorOf = (record?: AnchorRecord): AnchorRecord => ({ ...emptyAnchor, ...record })

/** Replaces the characters at positions `from` to `to` with asterisks, unless the text ends before them. */
function maskRange(text: string, from: number, to: number) {
  const signs = [...charactersOf(text)]
  if (signs.length < from) return text
  return [...signs.slice(0, from - 1), '*'.repeat(to - from + 1), ...signs.slice(to)].join('')
}

/** Masks the name and the numbers of an anchor's payment account, so that it can still be recognised. */
export const maskAccount = <
  Account extends Pick<AnchorRecord, 'bank_username' | 'id_card' | 'bank_mobile' | 'bank_account'>,
>(
  account: Account,
): Account => ({
  ...account,
  bank_username: maskRange(account.bank_username, 2, 2),
  id_card: maskRange(account.id_card, 5, 14),
  bank_mobile: maskRange(account.bank_mobile, 4, 7),
  bank_account: maskRange(account.bank_account, 9, 12),
})
