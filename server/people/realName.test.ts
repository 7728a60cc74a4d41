import Fastify from 'fastify'
import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore } from '../store'
import { faceRoutes } from './realName'

const server = Fastify()
faceRoutes(server)
beforeEach(resetStore)

async function look(user: Shopper, passed: unknown) {
  const certify_id = (await user.ask('user.get_face_id', { meta_info: '' })).data
  const { statusCode } = await server.inject({ method: 'POST', url: certify_id, payload: { passed } })
  return { certify_id, statusCode }
}

const stateOf = async (user: Shopper) => {
  const { real_authentication_status, id_card_count } = (await user.ask('user.info', {})).data
  return [real_authentication_status, id_card_count]
}

test('a face that fits is compared for a while, and then the user is verified for good', async () => {
  const user = new Shopper(2)
  expect(await stateOf(user)).toEqual([0, 0])
  const { certify_id } = await look(user, true)
  const passed = async () => (await user.ask('user.get_face_result', { certify_id })).data.passed
  expect([await stateOf(user), await passed()]).toEqual([[0, 1], 'F'])
  user.now += 10
  expect([await stateOf(user), await passed()]).toEqual([[1, 1], 'T'])
  await expect(look(user, false)).rejects.toThrow('已提交')
  // The service may report twice.
  expect((await server.inject({ method: 'POST', url: certify_id, payload: {} })).statusCode).toBe(409)
  expect(await stateOf(user)).toEqual([1, 1])
})

test('a face that does not fit may be shown again, and only its owner asks about it', async () => {
  const user = new Shopper(2)
  const { certify_id } = await look(user, 'true')
  expect(await stateOf(user)).toEqual([-1, 0])
  await expect(new Shopper(1).ask('user.get_face_result', { certify_id })).rejects.toThrow('失效')
  await look(user, true)
  user.now += 10
  expect(await stateOf(user)).toEqual([1, 1])
})
