import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { methods, type MethodName } from '../src/contract'
import { isReadRequest } from '../src/contract/method'
import { readNumbers } from '../src/contract/numbers'
import { parseRecord } from '../src/domain/json'
import { PROOF_POSITION } from '../src/domain/proof'
import { applyDueChanges } from './buying/dueChanges'
import { readText } from './buying/input'
import { refuseExpiredLogin, Refusal, Reply, type Call } from './call'
import { nextFault, waitForFault, contractFilter } from './faults'
import { handlers } from './methods'
import { addOrigins, originOf } from './network'
import { isSafeInput } from './safeInput'
import { compress } from './compression'
import { findSignedInUser } from './people/sessions'
import { isOverRecordLimit } from './recordLimit'
import { isSaveFailing, saveIfNeeded } from './snapshot'
import { thisSecond } from './time'
import { saveUpload } from './uploads'

const INVALID_REQUEST = '请求错误,请稍后重试'
const SERVER_BUSY = '系统繁忙，请稍后再试'

/** Maximum size of a request in bytes, much more than an order needs. Uploads have their own limit. */
const MAX_REQUEST_SIZE = 256 * 1024

type Fields = Record<string, unknown>

const isWriteRequest = (method: MethodName) => !isReadRequest(methods[method])

const isJsonField = (method: string, name: string) =>
  name === 'app_info' || (method === 'goods.getlist' && name === 'where')

function fieldsOf(request: FastifyRequest): Fields {
  const { body } = request
  if (request.method !== 'GET') return typeof body === 'object' && body ? (body as Fields) : {}
  const { token, method = '', ...fields } = request.query as Record<string, string>
  return readQuery(method, fields)
}

const BOOLEAN_FIELDS = ['wanted', 'isAfterSale']

/** Converts fields of a GET request to their types: in its address, all of them are text. */
export function readQuery(method: string, fields: Record<string, string>): Fields {
  const read = JSON.parse(readNumbers(JSON.stringify(fields))) as Fields
  for (const [name, value] of Object.entries(fields))
    if (isJsonField(method, name)) read[name] = parseRecord(value)
    else if (BOOLEAN_FIELDS.includes(name)) read[name] = value === 'true'
  return read
}

function createCall(request: FastifyRequest, method: string, fields: Fields): Call {
  const { token: sent = '' } = request.query as { token?: string }
  // The app has inserted a digit into this token, see `helpToken`.
  const hasProof = method === 'helpingactivities.help' && sent !== ''
  const token = hasProof ? sent.slice(0, PROOF_POSITION) + sent.slice(PROOF_POSITION + 1) : sent
  const now = thisSecond()
  const user = findSignedInUser(token, now)
  return {
    token,
    user,
    requireUser: () => user ?? refuseExpiredLogin(),
    now,
    origin: originOf(request),
    deviceId: readText((fields.app_info as Fields | undefined)?.did),
    sender: request.ip,
  }
}

export async function runMethod(method: string, fields: Fields, call: Call) {
  if (!Object.hasOwn(methods, method) || !isSafeInput(fields)) throw new Refusal(INVALID_REQUEST)
  const handler = handlers[method as MethodName] as ((fields: Fields, call: Call) => unknown) | undefined
  if (!handler) throw new Refusal('功能尚未开放')
  if (isSaveFailing() && isWriteRequest(method as MethodName)) throw new Refusal(SERVER_BUSY)
  if (call.user && isOverRecordLimit(method as MethodName, call.user.id))
    throw new Refusal('您的记录过多，暂时无法操作，请联系客服')
  applyDueChanges(call.now)
  const result = await handler(fields, call)
  return result instanceof Reply ? { ...result.beside, data: result.data } : { data: result ?? null }
}

function closeWithoutReply(request: FastifyRequest, reply: FastifyReply) {
  // Browsers repeat a request by themselves if the connection is closed before the headers of its reply.
  reply.raw.writeHead(200, { 'Content-Length': 1 }).flushHeaders()
  // A large upload would keep the connection open.
  request.raw.resume()
  request.raw.socket.end()
  return reply.hijack()
}

async function handleRequest(request: FastifyRequest, reply: FastifyReply) {
  const method = String((request.query as { method?: string }).method)
  const fault = nextFault(method)
  if (fault?.kind === 'slow') await waitForFault(fault)
  if (fault?.kind === 'fail') return closeWithoutReply(request, reply)
  const fields = contractFilter.cleanRequest(method, fieldsOf(request))
  const call = createCall(request, method, fields)
  let envelope: object
  try {
    if (fault?.kind === 'refuse') throw new Refusal(SERVER_BUSY)
    if (fault?.kind === 'twice') await runMethod(method, structuredClone(fields), call).catch(() => {})
    const result =
      method === 'images.upload'
        ? { data: await saveUpload(request, call) }
        : await runMethod(method, fields, call)
    if (!saveIfNeeded()) throw new Refusal(SERVER_BUSY)
    envelope = { status: true, msg: '', now: call.now, ...result }
  } catch (error) {
    const refusal = error instanceof Refusal ? error : new Refusal(SERVER_BUSY)
    if (refusal !== error) reply.code(500)
    if (refusal !== error && !request.socket.destroyed) request.log.error(error)
    envelope = { ...refusal.beside, status: false, msg: refusal.message, now: call.now, data: refusal.data }
  }
  if (fault?.kind === 'lose') return closeWithoutReply(request, reply)
  if (fault?.kind === 'hold') await waitForFault(fault)
  reply.header('Cache-Control', 'no-store')
  return reply
    .type('application/json')
    .send(addOrigins(contractFilter.cleanReply(method, envelope), call.origin))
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
    bodyLimit: MAX_REQUEST_SIZE,
    handler: handleRequest,
    onSend: compress,
  })
}
