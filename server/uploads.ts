import { createHmac, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto'
import { createWriteStream, mkdirSync, mkdtempSync, renameSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import multipart, { type MultipartFile } from '@fastify/multipart'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import sharp from 'sharp'
import { LOGIN_EXPIRED } from '../src/contract/codes'
import { sum } from '../src/domain/money'
import { Refusal, refuse, type Call } from './call'
import { fillsDisk } from './disk'
import { store, type Upload } from './store'
import { thisSecond } from './time'

const MEGABYTE = 1024 * 1024
const LARGEST = 20 * MEGABYTE
/** So much one user may keep here, and so much in films: after a few of them he can still send pictures. */
const ROOM = 500 * MEGABYTE
const FILM_ROOM = 5000 * MEGABYTE
/** Guests send the posters that they share. They have this together, and the oldest give way. */
const GUEST = 0
const GUEST_ROOM = 100 * MEGABYTE
/**
 * Only what a page may show: an uploaded HTML or SVG file would run in the app's own origin. One type and no more, for of
 * "audio/x,text/html" browsers take the last.
 */
const SHOWN =
  /^(image\/(png|jpeg|gif|webp)|audio\/(mpeg|mp4|x-m4a|aac|amr|wav|x-wav|webm|ogg|3gpp)|video\/(mp4|quicktime|x-m4v|webm|ogg|3gpp|x-matroska))$/

/** What stands beside a file. It is held in memory until the file comes. */
const FORM = { fields: 20, fieldSize: 20_000 }

/** Room that a file takes, however small: else nothing would end a flood of empty ones. */
const BLOCK = 4096

let folder = ''

const idIn = (address: string) => address.split('/').pop()!

export async function uploadRoutes(server: FastifyInstance) {
  await server.register(multipart, { limits: { fileSize: LARGEST, files: 1, ...FORM } })
  server.get('/uploads/:id', (request, reply) => {
    const { id } = request.params as { id: string }
    const upload = store.uploads.get(id)
    if (!upload || (upload.isPrivate && !isAllowed(id, request.query as Pass))) return reply.callNotFound()
    const cache = upload.isPrivate ? { cacheControl: false } : { maxAge: '1y', immutable: true }
    if (upload.isPrivate) reply.header('Cache-Control', 'no-store')
    return reply
      .type(upload.type)
      .header('X-Content-Type-Options', 'nosniff')
      .sendFile(id, folder, { contentType: false, ...cache })
  })
}

// ---- what only its owner sees ----

type Pass = { until?: string; pass?: string }

/** In seconds: long enough to look at a page. */
const PASS_HOLDS = 600
const secret = randomBytes(32)
const passOf = (id: string, until: unknown) => createHmac('sha256', secret).update(`${id} ${until}`).digest()

function isAllowed(id: string, { until, pass }: Pass) {
  const given = Buffer.from(String(pass), 'hex')
  const known = passOf(id, until)
  return Number(until) > thisSecond() && given.length === known.length && timingSafeEqual(given, known)
}

/** An address under which a private picture can be seen for a while. Of others it is their own. */
export function privateAddress(path = '', now: number) {
  const id = idIn(path)
  if (!store.uploads.get(id)?.isPrivate) return path
  const until = now + PASS_HOLDS
  return `${path}?until=${until}&pass=${passOf(id, until).toString('hex')}`
}

export function makePrivate(path: string) {
  store.uploads.get(idIn(path))!.isPrivate = true
}

/** Where uploads lie. Without a folder of their own they last as long as the backend. */
export function keepUploads(kept?: string) {
  folder = kept ?? mkdtempSync(join(tmpdir(), 'uploads-'))
  mkdirSync(folder, { recursive: true })
  if (!kept) process.on('exit', () => rmSync(folder, { recursive: true, force: true }))
}

function remove(id: string) {
  store.uploads.delete(id)
  rmSync(join(folder, id), { force: true })
}

export function clearUploads() {
  for (const id of store.uploads.keys()) remove(id)
}

/** Takes away what a user has sent, but for those files that are still needed. */
export function removeUploadsOf(userId: number, isNeeded: (id: string) => boolean) {
  for (const [id] of ownOf(userId)) if (!isNeeded(id)) remove(id)
}

/** Takes away those of several addresses that are files of this user. */
export function removeUploads(userId: number, addresses: string[]) {
  for (const address of addresses) {
    const id = /^\/uploads\/([\w.-]+)$/.exec(address)?.[1] ?? ''
    if (store.uploads.get(id)?.userId === userId) remove(id)
  }
}

const ownOf = (user: number) => [...store.uploads].filter(([, { userId }]) => userId === user)
const sizeOf = (uploads: [string, Upload][]) => sum(uploads.map(([, { size }]) => Math.max(size, BLOCK)))
const isFilm = (type: string) => type.startsWith('video/')

interface Sent {
  type: string
  size: number
  isTooLarge: boolean
  /** Meanwhile its place has been taken for good. */
  isTooLate?: boolean
}

function problemOf({ type, size, isTooLarge, isTooLate }: Sent, user: number) {
  if (!SHOWN.test(type)) return '不支持的文件类型'
  if (isTooLarge) return '文件过大，请重新选择'
  if (isTooLate) return '上传已失效，请重新选择'
  const before = ownOf(user).filter(([, own]) => isFilm(own.type) === isFilm(type))
  const isFull = user !== GUEST && sizeOf(before) + size > (isFilm(type) ? FILM_ROOM : ROOM)
  return isFull ? '上传空间已满' : ''
}

/** Keeps a file under an id, whole or not at all. `about` tells of it once it has come. */
async function keep(id: string, userId: number, content: Readable, about: () => Sent, largest = LARGEST) {
  let hasRoom = !fillsDisk(folder, largest)
  async function* whileThereIsRoom(parts: AsyncIterable<Buffer>) {
    for await (const part of parts) {
      // Many may come at once.
      hasRoom &&= !fillsDisk(folder, part.length)
      // What there is no room for is read to its end: its sender hears nothing before.
      if (hasRoom) yield part
    }
  }
  const path = join(folder, id)
  const coming = `${path}.${randomUUID()}`
  try {
    await pipeline(content, whileThereIsRoom, createWriteStream(coming))
    if (!hasRoom) refuse('服务器空间不足，请稍后再试')
    const { type, size, ...sent } = about()
    const problem = problemOf({ type, size, ...sent }, userId)
    if (problem) refuse(problem)
    renameSync(coming, path)
    store.uploads.set(id, { userId, type, size })
  } catch (error) {
    rmSync(coming, { force: true })
    // A full disk is a fault of this machine; what else ends an upload came from its sender.
    const isOurs = error instanceof Refusal || (error as NodeJS.ErrnoException).syscall
    throw isOurs ? error : new Refusal('上传失败')
  }
}

const isNever = () => false

/** Keeps the one file of a form. */
export const keepPart = (
  id: string,
  userId: number,
  { file, mimetype }: MultipartFile,
  isTooLate = isNever,
) =>
  keep(id, userId, file, () => ({
    type: mimetype,
    size: file.bytesRead,
    isTooLarge: file.truncated,
    isTooLate: isTooLate(),
  }))

/** Keeps what a request brings without a form around it. */
export function keepBody(
  id: string,
  userId: number,
  type: string,
  body: Readable,
  largest: number,
  isTooLate = isNever,
) {
  let size = 0
  async function* upTo(content: AsyncIterable<Buffer>) {
    for await (const part of content) {
      size += part.length
      // What is too large is read to its end: its sender hears nothing before.
      if (size <= largest) yield part
    }
  }
  const content = Readable.from(upTo(body))
  return keep(
    id,
    userId,
    content,
    () => ({ type, size, isTooLarge: size > largest, isTooLate: isTooLate() }),
    largest,
  )
}

function makeRoomForGuests() {
  const uploads = ownOf(GUEST)
  while (sizeOf(uploads) > GUEST_ROOM) remove(uploads.shift()![0])
}

/** A picture is named with its size, as all pictures of the shop are: pages keep room for it before it is there. */
async function namedBySize(id: string) {
  const upload = store.uploads.get(id)!
  if (!upload.type.startsWith('image/')) return id
  const about = await sharp(join(folder, id))
    .metadata()
    .catch(() => null)
  if (!about) return id
  const { width, height } = about.autoOrient
  const name = `${id}.${width}x${height}`
  renameSync(join(folder, id), join(folder, name))
  store.uploads.delete(id)
  store.uploads.set(name, upload)
  return name
}

/** Keeps the file that a request brings. Whoever believes that he is signed in must not send it as a guest. */
export async function takeUpload(request: FastifyRequest, call: Call) {
  if (call.token && !call.user) refuse('请重新登录', LOGIN_EXPIRED)
  const user = call.user?.id ?? GUEST
  const sent = request.isMultipart() && (await request.file().catch(() => refuse('上传失败')))
  const given = randomUUID()
  await keepPart(given, user, sent || refuse('请选择文件'))
  const id = await namedBySize(given)
  if (user === GUEST) makeRoomForGuests()
  return { url: `/uploads/${id}`, image_id: id }
}

/** A file that grows while it is made, such as the film of a live. Others find it once it is finished. */
export function growingUpload(userId: number, type: string, id: string = randomUUID()) {
  const path = join(folder, id)
  return {
    id,
    path,
    finish() {
      store.uploads.set(id, { userId, type, size: statSync(path).size })
      return `/uploads/${id}`
    },
  }
}

/** Bytes that a file takes on the disk. */
export const weightOf = (address: string) =>
  statSync(join(folder, idIn(address)), { throwIfNoEntry: false })?.size ?? 0

export const removeUpload = (address: string) => remove(idIn(address))

/**
 * The uploaded picture that an address stands for, as it is kept: without a host. Undefined for every other address:
 * a picture on a foreign host would tell that host who reads it.
 */
export function uploadedPicture(address: unknown): string | undefined {
  const id = /\/uploads\/([\w.-]+)$/.exec(String(address))?.[1] ?? ''
  return store.uploads.get(id)?.type.startsWith('image/') ? `/uploads/${id}` : undefined
}

/** The same, if this user has sent it; empty otherwise. */
export function ownPicture(address: unknown, userId: number): string {
  const path = uploadedPicture(address) ?? ''
  return store.uploads.get(idIn(path))?.userId === userId ? path : ''
}

/** Those of several addresses, joined by commas, that are uploaded pictures. */
export const uploadedPictures = (addresses: unknown): string[] =>
  String(addresses ?? '')
    .split(',')
    .flatMap((address) => uploadedPicture(address) ?? [])
