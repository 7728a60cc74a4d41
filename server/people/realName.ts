import { randomUUID } from 'node:crypto'
import type { FastifyInstance } from 'fastify'
import { refuse, type Handlers } from '../call'
import { store, type User } from '../store'
import { thisSecond } from '../time'

/** Seconds until somebody has compared the face with the identity card. */
const REVIEW = 3

/** Where the user's verification by real name stands, as his record tells it. */
export function realName({ isVerified, faceCheck }: User, now: number) {
  const hasCard = isVerified || Boolean(faceCheck?.isPassed)
  const isDone = isVerified || (hasCard && now >= faceCheck!.at + REVIEW)
  return {
    real_authentication_status: isDone ? 1 : faceCheck && !faceCheck.isPassed ? -1 : 0,
    id_card: hasCard ? '******************' : '',
    id_card_count: hasCard ? 1 : 0,
  }
}

export const realNameMethods: Handlers = {
  'user.get_face_id': (_fields, call) => {
    const user = call.member()
    if (realName(user, call.now).id_card) refuse('您已提交过实名认证')
    const id = randomUUID()
    store.faceChecks.set(id, { userId: user.id })
    // The id is all that the phone's face service is told, so it says where the result is awaited.
    return `${call.origin}/face/${id}`
  },
  'user.get_face_result': ({ certify_id }, call) => {
    const user = call.member()
    const check = store.faceChecks.get(String(certify_id).split('/').pop()!)
    if (check?.userId !== user.id) refuse('认证已失效，请重新提交')
    return { passed: realName(user, call.now).real_authentication_status === 1 ? 'T' : 'F' }
  },
}

/** Where the face service reports what it has seen. */
export function faceRoutes(server: FastifyInstance) {
  server.post('/face/:id', (request, reply) => {
    const { userId } = store.faceChecks.get((request.params as { id: string }).id) ?? {}
    const user = store.users.find((one) => one.id === userId)
    if (!user || realName(user, thisSecond()).id_card) return reply.code(409).send()
    user.faceCheck = { at: thisSecond(), isPassed: (request.body as { passed?: unknown })?.passed === true }
    return reply.send({ done: true })
  })
}
