import { randomUUID } from 'node:crypto'
import { createWriteStream, mkdirSync, mkdtempSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import multipart, { type MultipartFile } from '@fastify/multipart'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { sum } from '../src/domain/money'
import { Refusal, refuse } from './call'
import { store, type Upload } from './store'

const MEGABYTE = 1024 * 1024
const LARGEST = 20 * MEGABYTE
/** So much one user may keep here. */
const ROOM = 500 * MEGABYTE
/** Guests send the posters that they share. They have this together, and the oldest give way. */
const GUEST = 0
const GUEST_ROOM = 100 * MEGABYTE
/**
 * Only what a page may show: an uploaded HTML or SVG file would run in the app's own origin. One type and no more, for of
 * "audio/x,text/html" browsers take the last.
 */
const SHOWN = /^(image\/(png|jpeg|gif|webp)|(audio|video)\/[\w.+-]+)$/

/** Room that a file takes, however small: else nothing would end a flood of empty ones. */
const BLOCK = 4096

let folder = ''

export async function uploadRoutes(server: FastifyInstance) {
  await server.register(multipart, { limits: { fileSize: LARGEST, files: 1 } })
  server.get('/uploads/:id', (request, reply) => {
    const { id } = request.params as { id: string }
    const upload = store.uploads.get(id)
    if (!upload) return reply.callNotFound()
    return reply
      .type(upload.type)
      .header('X-Content-Type-Options', 'nosniff')
      .sendFile(id, folder, { contentType: false, maxAge: '1y', immutable: true })
  })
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

const ownOf = (user: number) => [...store.uploads].filter(([, { userId }]) => userId === user)
const sizeOf = (uploads: [string, Upload][]) => sum(uploads.map(([, { size }]) => Math.max(size, BLOCK)))

function problemOf({ file, mimetype }: MultipartFile, user: number) {
  if (!SHOWN.test(mimetype)) return '不支持的文件类型'
  if (file.truncated) return '文件过大，请重新选择'
  return user !== GUEST && sizeOf(ownOf(user)) + file.bytesRead > ROOM ? '上传空间已满' : ''
}

function makeRoomForGuests() {
  const uploads = ownOf(GUEST)
  while (sizeOf(uploads) > GUEST_ROOM) remove(uploads.shift()![0])
}

/** Keeps the file that a request brings. */
export async function takeUpload(request: FastifyRequest, user = GUEST) {
  const id = randomUUID()
  const path = join(folder, id)
  try {
    const sent = (request.isMultipart() && (await request.file())) || refuse('请选择文件')
    await pipeline(sent.file, createWriteStream(path))
    const problem = problemOf(sent, user)
    if (problem) refuse(problem)
    store.uploads.set(id, { userId: user, type: sent.mimetype, size: sent.file.bytesRead })
    if (user === GUEST) makeRoomForGuests()
    return { url: `/uploads/${id}`, image_id: id }
  } catch (error) {
    rmSync(path, { force: true })
    // A full disk is a fault of this machine; what else ends an upload came from its sender.
    const isOurs = error instanceof Refusal || (error as NodeJS.ErrnoException).syscall
    throw isOurs ? error : new Refusal('上传失败')
  }
}

/** A file that grows while it is made, such as the film of a live. Others find it once it is finished. */
export function growingUpload(userId: number, type: string) {
  const id = randomUUID()
  const path = join(folder, id)
  return {
    path,
    finish() {
      // It takes no more of its user's room than any other film: after an hour on air he could send no picture.
      store.uploads.set(id, { userId, type, size: Math.min(LARGEST, statSync(path).size) })
      return `/uploads/${id}`
    },
  }
}

/**
 * The uploaded picture that an address stands for, as it is kept: without a host. Undefined for every other address:
 * a picture on a foreign host would tell that host who reads it.
 */
export function uploadedPicture(address: unknown): string | undefined {
  const id = /\/uploads\/([\w-]+)$/.exec(String(address))?.[1] ?? ''
  return store.uploads.get(id)?.type.startsWith('image/') ? `/uploads/${id}` : undefined
}

/** Those of several addresses, joined by commas, that are uploaded pictures. */
export const uploadedPictures = (addresses: unknown): string[] =>
  String(addresses ?? '')
    .split(',')
    .flatMap((address) => uploadedPicture(address) ?? [])
