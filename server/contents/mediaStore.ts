import { createHmac, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto'
import type { Readable } from 'node:stream'
import type { MultipartFile } from '@fastify/multipart'
import type { FastifyInstance } from 'fastify'
import { Refusal } from '../call'
import { store } from '../store'
import { HOUR, thisSecond } from '../time'
import { saveBody, saveFormFile } from '../uploads'

/**
 * Upload addresses for films and pictures, to which phones send them directly. In production, these are external
 * services; here, the files become ordinary uploads.
 */

const MEGABYTE = 1024 * 1024
/** Enough for a few minutes of film in Full HD. */
const MAX_FILM_SIZE = 600 * MEGABYTE
const MAX_PICTURE_SIZE = 15 * MEGABYTE
/** In seconds. */
const SLOT_LIFETIME = HOUR
/** Maximum for one user. */
const MAX_SLOTS = 20
const KEY_LIFETIME = HOUR

/** Pictures are saved together with the uploads. */
export const BUCKET = 'uploads'
/** Names that a phone can give to a picture. */
const PICTURE_KEY = /^uploads\/([0-9a-v]{8,64}\.\w{1,5})$/

function deleteExpired(kept: Map<string, { until: number }>, now: number) {
  for (const [id, { until }] of kept) if (until <= now) kept.delete(id)
}

/** Allows the user to upload a film. A repeated attempt keeps its id while that is valid. */
export function createFilmSlot(userId: number, now: number, previousId = '') {
  deleteExpired(store.filmSlots, now)
  const id = store.filmSlots.get(previousId)?.userId === userId ? previousId : randomUUID()
  const auth = randomUUID()
  store.filmSlots.set(id, { userId, auth, until: now + SLOT_LIFETIME })
  const own = [...store.filmSlots].filter(([, slot]) => slot.userId === userId)
  for (const [old] of own.slice(0, -MAX_SLOTS)) store.filmSlots.delete(old)
  return { id, auth }
}

export function provideStoreKey(userId: number, now: number) {
  deleteExpired(store.storeKeys, now)
  for (const [id, key] of store.storeKeys)
    if (key.userId === userId && key.until > now + KEY_LIFETIME / 2) return { id, ...key }
  const id = randomUUID()
  const key = {
    userId,
    secret: randomBytes(24).toString('base64url'),
    token: randomUUID(),
    until: now + KEY_LIFETIME,
  }
  store.storeKeys.set(id, key)
  return { id, ...key }
}

function isSame(given: string, wanted: string) {
  const [one, other] = [Buffer.from(given), Buffer.from(wanted)]
  return one.length === other.length && timingSafeEqual(one, other)
}

/**
 * Whether the film is published. From then on, its file must not be replaced, not even by an upload that started
 * before, because the new file would not be reviewed.
 */
const isPublished = (id: string) => [...store.contents.values()].some(({ film }) => film === `/uploads/${id}`)

interface Policy {
  expiration: string
}

/** The user who has signed the form, and the name of the picture; null if the form is not valid. */
function readSigner({ fields }: MultipartFile, now: number) {
  const field = (name: string) => {
    const part = [fields[name]].flat()[0]
    return part?.type === 'field' ? String(part.value) : ''
  }
  const key = store.storeKeys.get(field('OSSAccessKeyId'))
  const policy = field('policy')
  if (!key || key.until <= now || !isSame(field('x-oss-security-token'), key.token)) return null
  if (!isSame(field('signature'), createHmac('sha1', key.secret).update(policy).digest('base64'))) return null
  const { expiration } = JSON.parse(Buffer.from(policy, 'base64').toString()) as Policy
  const name = PICTURE_KEY.exec(field('key'))?.[1]
  return Date.parse(expiration) / 1000 > now && name ? { userId: key.userId, name } : null
}

export async function mediaStoreRoutes(server: FastifyInstance) {
  // Passes the film on as a stream, instead of reading it into memory first.
  server.addContentTypeParser(/^video\//, { bodyLimit: MAX_FILM_SIZE * 2 }, (_request, body, done) =>
    done(null, body),
  )
  server.setErrorHandler((error, _request, reply) => {
    if (!(error instanceof Refusal)) console.warn(error)
    return reply.code(error instanceof Refusal ? 400 : 500).send()
  })

  server.put('/films/:id', async (request, reply) => {
    const { id } = request.params as { id: string }
    const slot = store.filmSlots.get(id)
    const isOpen = slot && slot.until > thisSecond() && isSame(request.headers.authorization ?? '', slot.auth)
    if (!isOpen) return reply.code(403).send()
    const type = String(request.headers['content-type']).split(';')[0]!
    await saveBody(id, slot.userId, type, request.body as Readable, MAX_FILM_SIZE, () => isPublished(id))
    return { object: id }
  })

  server.post(`/${BUCKET}`, async (request, reply) => {
    const sent = await request.file({ limits: { fileSize: MAX_PICTURE_SIZE } })
    const signed = sent && readSigner(sent, thisSecond())
    const isTaken = () => store.uploads.has(signed!.name)
    if (!signed || !sent.mimetype.startsWith('image/') || isTaken()) {
      sent?.file.resume()
      return reply.code(403).send()
    }
    await saveFormFile(signed.name, signed.userId, sent, isTaken)
    return reply.code(200).send()
  })
}
