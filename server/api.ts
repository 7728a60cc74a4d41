import { randomUUID } from 'node:crypto'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'
import multipart from '@fastify/multipart'
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { methods, type MethodName } from '../src/contract'
import { PROOF_PLACE } from '../src/domain/proof'
import { advance } from './buying/clock'
import { loginExpired, Refusal, Reply, type Call } from './call'
import { nextFault } from './faults'
import { handlers } from './methods.ts'
import { store } from './store'

const UPLOAD_LIMIT = 20 * 1024 * 1024
const sleep = (ms: number) => new Promise((done) => setTimeout(done, ms))

type Fields = Record<string, unknown>

function fieldsOf(request: FastifyRequest): Fields {
  const { body } = request.query as { body?: string }
  try {
    const fields = request.method === 'GET' || !request.body ? JSON.parse(body ?? '{}') : request.body
    return typeof fields === 'object' && fields ? (fields as Fields) : {}
  } catch {
    return {}
  }
}

function callOf(request: FastifyRequest, method: string, fields: Fields): Call {
  const { token: sent = '' } = request.query as { token?: string }
  const hasProof = method === 'helpingactivities.help' && sent !== ''
  const token = hasProof ? sent.slice(0, PROOF_PLACE) + sent.slice(PROOF_PLACE + 1) : sent
  const userId = store.sessions.get(token)
  const user = store.users.find((one) => one.id === userId) ?? null
  return {
    token,
    user,
    member: () => user ?? loginExpired(),
    now: Math.floor(Date.now() / 1000),
    origin: `${request.protocol}://${request.host}`,
    deviceId: String((fields.app_info as Fields | undefined)?.did ?? ''),
  }
}

export async function run(method: MethodName, fields: Fields, call: Call) {
  const handler = handlers[method] as ((fields: Fields, call: Call) => unknown) | undefined
  if (!handler) throw new Refusal('功能尚未开放')
  advance(call.now)
  const result = await handler(fields, call)
  return result instanceof Reply ? { ...result.beside, data: result.data } : { data: result ?? null }
}

/** The shop's own pictures are kept without a host; a reply names the one that the app asked. */
const withHost = (reply: object, origin: string) =>
  JSON.stringify(reply).replace(/(?<=[",])\/(img|static|uploads)\//g, `${origin}/$1/`)

async function upload(request: FastifyRequest) {
  const file = await request.file()
  if (!file) throw new Refusal('请选择文件')
  const content = await file.toBuffer()
  // Only what a page may show: an uploaded HTML or SVG file would run in the app's own origin.
  if (!/^(image\/(png|jpeg|gif|webp)|audio\/|video\/)/.test(file.mimetype))
    throw new Refusal('不支持的文件类型')
  const id = randomUUID()
  store.uploads.set(id, { type: file.mimetype, content })
  return { data: { url: `${request.protocol}://${request.host}/uploads/${id}`, image_id: id } }
}

/** Breaks the connection in place of an answer. */
function drop(request: FastifyRequest, reply: FastifyReply) {
  request.raw.socket.destroy()
  return reply.hijack()
}

async function answer(request: FastifyRequest, reply: FastifyReply) {
  const { method = '' } = request.query as { method?: string }
  const fault = nextFault(method)
  if (fault?.kind === 'slow') await sleep(fault.ms ?? 3000)
  if (fault?.kind === 'fail') return drop(request, reply)
  let envelope: object
  try {
    if (fault?.kind === 'refuse') throw new Refusal('系统繁忙,请稍后再试')
    if (method === 'images.upload') envelope = { status: true, msg: '', ...(await upload(request)) }
    else if (!(method in methods)) throw new Refusal('请求错误,请稍后重试')
    else {
      const fields = fieldsOf(request)
      const call = callOf(request, method, fields)
      if (fault?.kind === 'twice')
        await run(method as MethodName, structuredClone(fields), call).catch(() => {})
      envelope = { status: true, msg: '', ...(await run(method as MethodName, fields, call)) }
    }
  } catch (error) {
    if (!(error instanceof Refusal)) request.log.error(error)
    envelope =
      error instanceof Refusal
        ? { status: false, data: error.data, msg: error.message }
        : { status: false, data: null, msg: '系统繁忙,请稍后再试' }
  }
  if (fault?.kind === 'lose') return drop(request, reply)
  return reply.type('application/json').send(withHost(envelope, `${request.protocol}://${request.host}`))
}

/** Lists of goods shrink to a fifth. */
async function pack(request: FastifyRequest, reply: FastifyReply, payload: unknown) {
  const isPacked = typeof payload === 'string' && payload.length > 1000
  if (!isPacked || !request.headers['accept-encoding']?.includes('gzip')) return payload
  reply.headers({ 'Content-Encoding': 'gzip', Vary: 'Accept-Encoding' }).removeHeader('Content-Length')
  return promisify(gzip)(payload)
}

export async function apiRoutes(server: FastifyInstance) {
  await server.register(multipart, { limits: { fileSize: UPLOAD_LIMIT, files: 1 } })
  server.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    (_request, body, done) => done(null, Object.fromEntries(new URLSearchParams(body as string))),
  )
  server.route({ method: ['GET', 'POST', 'PUT', 'DELETE'], url: '/api', handler: answer, onSend: pack })
  server.get('/uploads/:id', (request, reply) => {
    const file = store.uploads.get((request.params as { id: string }).id)
    if (!file) return reply.code(404).send()
    return reply.type(file.type).header('X-Content-Type-Options', 'nosniff').send(file.content)
  })
}
