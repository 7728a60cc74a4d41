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
import { wouldFillDisk } from './disk'
import { store, type Upload } from './store'
import { thisSecond } from './time'

const MEGABYTE = 1024 * 1024
const MAX_FILE_SIZE = 20 * MEGABYTE
/**
 * Maximum size of the files of one user, apart from films. Those have their own limit, so that users can still upload
 * pictures after a few films.
 */
const MAX_USER_SPACE = 500 * MEGABYTE
const MAX_FILM_SPACE = 5000 * MEGABYTE
/** User id of all guests. When their common space is full, the oldest files are deleted. */
const GUEST = 0
const MAX_GUEST_SPACE = 100 * MEGABYTE
/**
 * Types that contain no scripts: an uploaded HTML or SVG file would run them in the origin of the app. A list such
 * as "audio/x,text/html" is refused, because browsers use its last type.
 */
const ALLOWED_TYPES =
  /^(image\/(png|jpeg|gif|webp)|audio\/(mpeg|mp4|x-m4a|aac|amr|wav|x-wav|webm|ogg|3gpp)|video\/(mp4|quicktime|x-m4v|webm|ogg|3gpp|x-matroska))$/

/** Limits for the other fields of the form, which are kept in memory. */
const FORM_LIMITS = { fields: 20, fieldSize: 20_000 }

/** Each saved file counts as at least this many bytes. Otherwise there would be no limit for empty files. */
const MIN_COUNTED_SIZE = 4096

let folder = ''

const fileIdOf = (address: string) => address.split('/').pop()!

export async function uploadRoutes(server: FastifyInstance) {
  await server.register(multipart, { limits: { fileSize: MAX_FILE_SIZE, files: 1, ...FORM_LIMITS } })
  server.get('/uploads/:id', (request, reply) => {
    const { id } = request.params as { id: string }
    const upload = store.uploads.get(id)
    if (!upload || (upload.isPrivate && !isValidPass(id, request.query as Pass))) return reply.callNotFound()
    const cache = upload.isPrivate ? { cacheControl: false } : { maxAge: '1y', immutable: true }
    if (upload.isPrivate) reply.header('Cache-Control', 'no-store')
    return reply
      .type(upload.type)
      .header('X-Content-Type-Options', 'nosniff')
      .sendFile(id, folder, { contentType: false, ...cache })
  })
}

// ---- private files ----

type Pass = { until?: string; pass?: string }

/** In seconds: long enough to view a page. */
const PASS_LIFETIME = 600
const secret = randomBytes(32)
const signPass = (id: string, until: unknown) =>
  createHmac('sha256', secret).update(`${id} ${until}`).digest()

function isValidPass(id: string, { until, pass }: Pass) {
  const given = Buffer.from(String(pass), 'hex')
  const known = signPass(id, until)
  return Number(until) > thisSecond() && given.length === known.length && timingSafeEqual(given, known)
}

/** Returns an address that shows a private picture for a few minutes. Other pictures keep their own address. */
export function privateAddress(path = '', now: number) {
  const id = fileIdOf(path)
  if (!store.uploads.get(id)?.isPrivate) return path
  const until = now + PASS_LIFETIME
  return `${path}?until=${until}&pass=${signPass(id, until).toString('hex')}`
}

export function makePrivate(path: string) {
  store.uploads.get(fileIdOf(path))!.isPrivate = true
}

/** Without a folder, uploads are deleted when the server stops. */
export function setUploadFolder(kept?: string) {
  folder = kept ?? mkdtempSync(join(tmpdir(), 'uploads-'))
  mkdirSync(folder, { recursive: true })
  if (!kept) process.on('exit', () => rmSync(folder, { recursive: true, force: true }))
}

function deleteFile(id: string) {
  store.uploads.delete(id)
  rmSync(join(folder, id), { force: true })
}

export function clearUploads() {
  for (const id of store.uploads.keys()) deleteFile(id)
}

export function deleteUploadsOf(userId: number, isNeeded: (id: string) => boolean) {
  for (const [id] of uploadsOf(userId)) if (!isNeeded(id)) deleteFile(id)
}

/** Deletes those of the given addresses that are files of this user. */
export function deleteUploads(userId: number, addresses: string[]) {
  for (const address of addresses) {
    const id = /^\/uploads\/([\w.-]+)$/.exec(address)?.[1] ?? ''
    if (store.uploads.get(id)?.userId === userId) deleteFile(id)
  }
}

const uploadsOf = (user: number) => [...store.uploads].filter(([, { userId }]) => userId === user)
const sizeOf = (uploads: [string, Upload][]) =>
  sum(uploads.map(([, { size }]) => Math.max(size, MIN_COUNTED_SIZE)))
const isFilm = (type: string) => type.startsWith('video/')

interface ReceivedFile {
  type: string
  size: number
  isTooLarge: boolean
  /** Whether a file with this id has been published or saved meanwhile. */
  isTooLate?: boolean
}

function findUploadProblem({ type, size, isTooLarge, isTooLate }: ReceivedFile, user: number) {
  if (!ALLOWED_TYPES.test(type)) return '不支持的文件类型'
  if (isTooLarge) return '文件过大，请重新选择'
  if (isTooLate) return '上传已失效，请重新选择'
  const before = uploadsOf(user).filter(([, own]) => isFilm(own.type) === isFilm(type))
  const isFull = user !== GUEST && sizeOf(before) + size > (isFilm(type) ? MAX_FILM_SPACE : MAX_USER_SPACE)
  return isFull ? '上传空间已满，请先删除不需要的作品' : ''
}

/** Saves a file under an id, completely or not at all. `describeFile` is called after the file has arrived. */
async function saveFile(
  id: string,
  userId: number,
  content: Readable,
  describeFile: () => ReceivedFile,
  largest = MAX_FILE_SIZE,
) {
  let hasSpace = !wouldFillDisk(folder, largest)
  async function* limitToFreeSpace(parts: AsyncIterable<Buffer>) {
    for await (const part of parts) {
      // Checked for each part, because several files can arrive at once.
      hasSpace &&= !wouldFillDisk(folder, part.length)
      // If the disk is full, the rest is still read: a client reads the reply only after it has sent everything.
      if (hasSpace) yield part
    }
  }
  const path = join(folder, id)
  const temporaryPath = `${path}.${randomUUID()}`
  try {
    await pipeline(content, limitToFreeSpace, createWriteStream(temporaryPath))
    if (!hasSpace) refuse('服务器空间不足，请稍后再试')
    const file = describeFile()
    const problem = findUploadProblem(file, userId)
    if (problem) refuse(problem)
    renameSync(temporaryPath, path)
    store.uploads.set(id, { userId, type: file.type, size: file.size })
  } catch (error) {
    rmSync(temporaryPath, { force: true })
    // Refusals and errors of the file system, such as a full disk, are passed on. All others are caused by the request
    // or its connection.
    const isOurs = error instanceof Refusal || (error as NodeJS.ErrnoException).syscall
    throw isOurs ? error : new Refusal('上传失败')
  }
}

const neverTooLate = () => false

export const saveFormFile = (
  id: string,
  userId: number,
  { file, mimetype }: MultipartFile,
  isTooLate = neverTooLate,
) =>
  saveFile(id, userId, file, () => ({
    type: mimetype,
    size: file.bytesRead,
    isTooLarge: file.truncated,
    isTooLate: isTooLate(),
  }))

export function saveBody(
  id: string,
  userId: number,
  type: string,
  body: Readable,
  largest: number,
  isTooLate = neverTooLate,
) {
  let size = 0
  async function* limitSize(content: AsyncIterable<Buffer>) {
    for await (const part of content) {
      size += part.length
      // A file that is too large is still read: a client reads the reply only after it has sent everything.
      if (size <= largest) yield part
    }
  }
  const content = Readable.from(limitSize(body))
  return saveFile(
    id,
    userId,
    content,
    () => ({ type, size, isTooLarge: size > largest, isTooLate: isTooLate() }),
    largest,
  )
}

function deleteOldGuestFiles() {
  const uploads = uploadsOf(GUEST)
  while (sizeOf(uploads) > MAX_GUEST_SPACE) deleteFile(uploads.shift()![0])
}

/** Adds the size of a picture to its name, so that pages can reserve space for it before it is loaded. */
async function addSizeToName(id: string) {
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

/** Saves the file of an upload request. An expired login is refused, so that its file does not become a guest's. */
export async function saveUpload(request: FastifyRequest, call: Call) {
  if (call.token && !call.user) refuse('请重新登录', LOGIN_EXPIRED)
  const user = call.user?.id ?? GUEST
  const sent = request.isMultipart() && (await request.file().catch(() => refuse('上传失败')))
  const temporaryId = randomUUID()
  await saveFormFile(temporaryId, user, sent || refuse('请选择文件'))
  const id = await addSizeToName(temporaryId)
  if (user === GUEST) deleteOldGuestFiles()
  return { url: `/uploads/${id}`, image_id: id }
}

/** A file that grows while it is recorded, such as a live stream. It is listed and served only after `finish`. */
export function createRecordingFile(userId: number, id: string = randomUUID()) {
  const path = join(folder, id)
  return {
    id,
    path,
    finish() {
      store.uploads.set(id, { userId, type: 'video/mp4', size: statSync(path).size })
      return `/uploads/${id}`
    },
  }
}

export const sizeOnDisk = (address: string) =>
  statSync(join(folder, fileIdOf(address)), { throwIfNoEntry: false })?.size ?? 0

export const deleteUpload = (address: string) => deleteFile(fileIdOf(address))

/**
 * Path of an uploaded picture. Undefined for all other addresses: a picture on a foreign host would tell that host who
 * views it.
 */
export function uploadedPicture(address: unknown): string | undefined {
  const id = /\/uploads\/([\w.-]+)$/.exec(String(address))?.[1] ?? ''
  return store.uploads.get(id)?.type.startsWith('image/') ? `/uploads/${id}` : undefined
}

/** Path of a picture that this user has uploaded; empty for any other address. */
export function ownPicture(address: unknown, userId: number): string {
  const path = uploadedPicture(address) ?? ''
  return store.uploads.get(fileIdOf(path))?.userId === userId ? path : ''
}

/** Paths of the uploaded pictures in a comma-separated list of addresses. */
export const uploadedPictures = (addresses: unknown): string[] =>
  String(addresses ?? '')
    .split(',')
    .flatMap((address) => uploadedPicture(address) ?? [])
