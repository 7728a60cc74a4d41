import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { methods, type MethodName } from '../src/contract'
import { isReadRequest } from '../src/contract/method'
import { readNumbers } from '../src/contract/numbers'
import { parseRecord } from '../src/domain/json'
import { PROOF_PLACE } from '../src/domain/proof'
import { advance } from './buying/clock'
import { text } from './buying/input'
import { loginExpired, Refusal, Reply, type Call } from './call'
import { nextFault, waitForFault, contractFilter } from './faults'
import { handlers } from './methods'
import { h5OriginOf } from './network'
import { isSafeInput } from './safeInput'
import { pack } from './packing'
import { signedIn } from './people/sessions'
import { isOverRecordLimit } from './recordLimit'
import { isSaveFailing, saveIfNeeded } from './snapshot'
import { thisSecond } from './time'
import { takeUpload } from './uploads'

const ODD_REQUEST = '请求错误,请稍后重试'
const FAILED = '系统繁忙,请稍后再试'

/** In bytes: ten times the largest order. Uploads have their own limit. */
const LONGEST_REQUEST = 256 * 1024

type Fields = Record<string, unknown>

const mayChange = (method: MethodName) => !isReadRequest(methods[method])

const isRecord = (method: string, name: string) =>
  name === 'app_info' || (method === 'goods.getlist' && name === 'where')

function fieldsOf(request: FastifyRequest): Fields {
  const { body } = request
  if (request.method !== 'GET') return typeof body === 'object' && body ? (body as Fields) : {}
  const { token, method = '', ...fields } = request.query as Record<string, string>
  return readAddress(method, fields)
}

const FLAGS = ['wanted', 'isAfterSale']

/** Restores the types of a GET request's fields, which are all text in its address. */
export function readAddress(method: string, fields: Record<string, string>): Fields {
  const read = JSON.parse(readNumbers(JSON.stringify(fields))) as Fields
  for (const [name, value] of Object.entries(fields))
    if (isRecord(method, name)) read[name] = parseRecord(value)
    else if (FLAGS.includes(name)) read[name] = value === 'true'
  return read
}

function callOf(request: FastifyRequest, method: string, fields: Fields): Call {
  const { token: sent = '' } = request.query as { token?: string }
  const hasProof = method === 'helpingactivities.help' && sent !== ''
  const token = hasProof ? sent.slice(0, PROOF_PLACE) + sent.slice(PROOF_PLACE + 1) : sent
  const now = thisSecond()
  const user = signedIn(token, now)
  return {
    token,
    user,
    requireUser: () => user ?? loginExpired(),
    now,
    origin: `${request.protocol}://${request.host}`,
    deviceId: text((fields.app_info as Fields | undefined)?.did),
    sender: request.ip,
  }
}

export async function run(method: string, fields: Fields, call: Call) {
  if (!Object.hasOwn(methods, method) || !isSafeInput(fields)) throw new Refusal(ODD_REQUEST)
  const handler = handlers[method as MethodName] as ((fields: Fields, call: Call) => unknown) | undefined
  if (!handler) throw new Refusal('功能尚未开放')
  // While the store cannot be saved, write requests are refused.
  if (isSaveFailing() && mayChange(method as MethodName)) throw new Refusal(FAILED)
  if (call.user && isOverRecordLimit(method as MethodName, call.user.id))
    throw new Refusal('您的记录过多，暂时无法操作，请联系客服')
  advance(call.now)
  const result = await handler(fields, call)
  return result instanceof Reply ? { ...result.beside, data: result.data } : { data: result ?? null }
}

/**
 * Adds the origin to addresses of files, which are saved without one, and to addresses of the H5 site, which begin with
 * "/h5/".
 */
const withHost = (reply: object, origin: string) =>
  JSON.stringify(reply)
    .replace(/(?<=[",])\/(img|static|uploads)\//g, `${origin}/$1/`)
    .replace(/(?<=")\/h5\//g, () => `${h5OriginOf(origin)}/`)

function drop(request: FastifyRequest, reply: FastifyReply) {
  request.raw.socket.destroy()
  return reply.hijack()
}

async function answer(request: FastifyRequest, reply: FastifyReply) {
  const method = String((request.query as { method?: string }).method)
  const fault = nextFault(method)
  if (fault?.kind === 'slow') await waitForFault(fault)
  if (fault?.kind === 'fail') return drop(request, reply)
  const fields = contractFilter.hear(method, fieldsOf(request))
  const call = callOf(request, method, fields)
  let envelope: object
  try {
    if (fault?.kind === 'refuse') throw new Refusal(FAILED)
    if (fault?.kind === 'twice') await run(method, structuredClone(fields), call).catch(() => {})
    const result =
      method === 'images.upload' ? { data: await takeUpload(request, call) } : await run(method, fields, call)
    if (!saveIfNeeded()) throw new Refusal(FAILED)
    envelope = { status: true, msg: '', now: call.now, ...result }
  } catch (error) {
    const refusal = error instanceof Refusal ? error : new Refusal(FAILED)
    if (refusal !== error) reply.code(500)
    if (refusal !== error && !request.socket.destroyed) request.log.error(error)
    envelope = { ...refusal.beside, status: false, msg: refusal.message, now: call.now, data: refusal.data }
  }
  if (fault?.kind === 'lose') return drop(request, reply)
  if (fault?.kind === 'hold') await waitForFault(fault)
  reply.header('Cache-Control', 'no-store')
  return reply.type('application/json').send(withHost(contractFilter.tell(method, envelope), call.origin))
}

export function apiRoutes(server: FastifyInstance) {
  server.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    (_request, body, done) => done(null, Object.fromEntries(new URLSearchParams(body as string))),
  )
  server.route({
    method: ['GET', 'POST', 'PUT', 'DELETE'],
    url: '/api',
    bodyLimit: LONGEST_REQUEST,
    handler: answer,
    onSend: pack,
  })
}
