import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(resetStore)

async function startFaceCheck(user: Shopper) {
  const certify_id = (await user.request('user.get_face_id', { meta_info: '' })).data
  return async () => (await user.request('user.get_face_result', { certify_id })).data.passed
}

const stateOf = async (user: Shopper) => {
  const { real_authentication_status, id_card_count } = (await user.request('user.info', {})).data
  return [real_authentication_status, id_card_count]
}

test('a face that matches is reviewed for some seconds, and then the user is verified', async () => {
  const user = new Shopper(2)
  const passed = await startFaceCheck(user)
  expect(await stateOf(user)).toEqual([0, 0])
  expect([await passed(), await stateOf(user)]).toEqual(['F', [0, 1]])
  user.now += 10
  expect([await passed(), await stateOf(user)]).toEqual(['T', [1, 1]])
  await expect(startFaceCheck(user)).rejects.toThrow('已提交')
})

test('only a verified user can start a live stream', async () => {
  const user = new Shopper(2)
  const anchor = async () => (await user.request('userlive.center', {})).data!.authentication_at
  const goLive = () => user.request('userlive.create', { title: '灯下看茶器', image_id: '' })
  const passed = await startFaceCheck(user)
  await passed()
  expect(await anchor()).toBe(0)
  await expect(goLive()).rejects.toThrow('实名认证')
  user.now += 10
  expect(await anchor()).toBe(1)
  await expect(goLive()).rejects.toThrow('请上传直播封面')
})

test('a failed face check can be repeated, and only its user gets the result', async () => {
  store.settings.facesFit = false
  const user = new Shopper(2)
  const passed = await startFaceCheck(user)
  await passed()
  store.settings.facesFit = true
  await passed()
  expect(await stateOf(user)).toEqual([-1, 0])
  const certify_id = (await user.request('user.get_face_id', { meta_info: '' })).data
  await expect(new Shopper(1).request('user.get_face_result', { certify_id })).rejects.toThrow('失效')
})
