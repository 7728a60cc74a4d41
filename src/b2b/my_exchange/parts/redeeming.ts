import { api } from '@/config/api'
import { navigateTo, rememberPage } from '@/config/common/navigation'
import { db } from '@/config/db'
import type { CardKeys } from '@/contract/card'
import type { Award } from '@/contract/exchange'
import { findKeyProblem } from '@/domain/exchange/keys'
import { oneAtATime } from '@/domain/oneAtATime'
import { route, type Address } from '@/kit/route'
import { loadForTap, modal, takeRequestError, toast } from '@/kit/ui'

/** Milliseconds after an attempt to redeem before the next one can begin. */
const TAP_COOLDOWN = 1500

/** Data and methods that the pages for redeeming cards share. Kept in the data of the page. */
export function cardRedemption() {
  return {
    keys: { code: '', pwd: '' } as CardKeys,
    work: oneAtATime(),
    opening: oneAtATime(),
    /** Why the server refused the card. Shown beside the fields, because a toast would cover them. */
    refusal: '',

    /**
     * Redeems the card with these keys, and ignores further taps meanwhile. `redeem` resolves to the reply, or to false.
     * `lengths`: exact lengths of the keys, if they are known.
     */
    redeemOnce(redeem: (keys: CardKeys) => Promise<unknown>, lengths?: Record<keyof CardKeys, number>) {
      const problem = findKeyProblem(this.keys, lengths)
      if (problem) return toast(problem)
      return this.work.run(async () => {
        this.refusal = ''
        const error = (await redeem({ ...this.keys })) ? null : takeRequestError()
        if (error?.isRefusal) this.refusal = error.text
        else if (error) toast(error.text)
        await new Promise((resolve) => setTimeout(resolve, TAP_COOLDOWN))
      })
    },

    /** Opens the user's records; a guest has to sign in first. */
    openRecords<Text extends string>(page: Address<Text>) {
      return this.opening.run(async () => {
        const here = rememberPage()
        if ((await api.user_info()) && here.isOnTop()) navigateTo(page)
      })
    },
  }
}

export type CardRedemption = ReturnType<typeof cardRedemption>

export function openWallet(requestType: 'shop' | 'platform') {
  navigateTo(route('/pages/my/coupon', { requestType, display: 'no_used' }))
}

/** Opens the page that asks when and where to deliver the goods of a subscription card. */
export async function openSubscription({ code: card, pwd }: CardKeys) {
  const reply = await loadForTap(() => api.card_index({ code: card, pwd }))
  if (!reply) return false
  db.set('$b2b_sub_card', reply.data)
  navigateTo(route('/b2b/my_exchange/sub_card', { sign: reply.data.sign, card }))
  return true
}

export async function redeemCode(keys: CardKeys) {
  const here = rememberPage()
  const reply = await api.exchange_index(keys)
  if (reply) void showAward(reply.data, keys.code, here.isOnTop())
  return reply
}

/**
 * Coupons and red packets are shown on any page. Goods still need an address: a user who has left the page has to
 * submit the code again.
 */
async function showAward(award: Award, code: string, isOnPage: boolean) {
  switch (award.award_type) {
    case 1: {
      const content = `您已成功兑换${award.name}一张\n请前往查看`
      if (await modal({ content, showCancel: false, confirmText: '查看我的券' }))
        openWallet(award.merchant_id ? 'shop' : 'platform')
      return
    }
    case 2:
    case 4:
      if (!isOnPage) return
      db.set('exchange_goods', award)
      navigateTo(route('/b2b/my_exchange/my_exchange_confirm', { code }))
      return
    case 3:
      await modal({
        content: `兑换码使用成功，已在您红包中存入${award.amt}元，请到个人中心确认哦~`,
        showCancel: false,
        confirmText: '确认',
      })
  }
}
