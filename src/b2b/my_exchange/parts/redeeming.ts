import { api } from '@/config/api'
import { navigateTo, rememberPage } from '@/config/common/navigation'
import { db } from '@/config/db'
import type { CardKeys } from '@/contract/card'
import type { Award } from '@/contract/exchange'
import { oneAtATime } from '@/domain/oneAtATime'
import { route, type Address } from '@/kit/route'
import { modal, takeRequestError, toast } from '@/kit/ui'

/** Milliseconds after an attempt to redeem before the next one can begin. */
const TAP_COOLDOWN = 1500

/** Data and methods that the pages for redeeming cards share. Kept in the data of the page. */
export function cardRedemption() {
  return {
    work: oneAtATime(),
    opening: oneAtATime(),
    /** Why the server refused the card. Shown beside the fields, because a toast would cover them. */
    refusal: '',

    /** Ignores taps while a card is being redeemed. `redeem` resolves to the reply, or to false. */
    redeemOnce(redeem: () => Promise<unknown>) {
      return this.work.run(async () => {
        this.refusal = ''
        const error = (await redeem()) ? null : takeRequestError()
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

export function openWallet(requestType: 'shop' | 'platform') {
  navigateTo(route('/pages/my/coupon', { requestType, display: 'no_used' }))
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
