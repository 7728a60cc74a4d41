import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(() => {
  resetStore()
  for (const [id, userId] of Object.entries({ front: 1, back: 1, other: 2 }))
    store.uploads.set(id, { userId, type: 'image/png', size: 1 })
})

const form = {
  name: '沈知微',
  id_card: '310104199409210028',
  mobile: '13800000001',
  bank_name: '招商银行',
  bank_account: '6225880112345678',
  id_card_front_img: '/uploads/front',
  id_card_back_img: '/uploads/back',
}

test('an anchor can enter a bank account once, and then sees it masked', async () => {
  const anchor = new Shopper(1)
  await expect(anchor.request('userlive.info', { ...form, name: ' ' })).rejects.toThrow('完整')
  await expect(
    anchor.request('userlive.info', { ...form, id_card_back_img: '/uploads/other' }),
  ).rejects.toThrow('完整')
  await anchor.request('userlive.info', form)
  await anchor.request('userlive.info', form)
  for (const changed of [{ bank_account: '1' }, { bank_name: '招商银行上海分行' }])
    await expect(anchor.request('userlive.info', { ...form, ...changed })).rejects.toThrow('不支持修改')
  expect((await anchor.request('userlive.center', {})).data).toMatchObject({
    bank_username: '沈*微',
    id_card: '3101**********0028',
    bank_mobile: '138****0001',
    bank_account: '62258801****5678',
    id_card_front_img: expect.stringMatching(/^\/uploads\/front\?until=\d+&pass=\w{64}$/),
  })
  expect((await new Shopper(2).request('userlive.center', {})).data!.bank_account).toBe('')
})
