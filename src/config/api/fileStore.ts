import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import type { StoreKey } from '@/contract/user'
import { shopTime } from '@/domain/shopTime'
import { findFile } from '@/kit/files'
import { parseJson, sendFile } from '@/kit/http'
import { toast } from '@/kit/ui'
import { storedToken } from '../session'
import { endpoints } from '../settings'
import { api } from '.'

/** Uploads films and the pictures of image posts directly to the file store, with keys from the server. */

const MAX_PICTURE_BYTES = 15 * 1024 * 1024

/** A secret, therefore never written to the storage. */
let cachedKey: { key: StoreKey; token: string } | undefined

async function fetchStoreKey() {
  const token = storedToken()
  if (cachedKey?.token === token && Date.parse(cachedKey.key.Expiration) > shopTime()) return cachedKey.key
  const reply = await api.user_sts()
  cachedKey = reply && reply.data ? { key: reply.data, token } : undefined
  return cachedKey?.key
}

const base64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes))
const bytesOf = (text: string) => new TextEncoder().encode(text)

const randomName = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(20)), (byte) => (byte % 32).toString(32)).join('')

async function putPicture(picture: Blob, key: StoreKey) {
  const { AccessKeyId, AccessKeySecret, SecurityToken, Expiration, Bucket, EndPoint } = key
  const object = `${Bucket}/${randomName()}.png`
  const conditions = [['content-length-range', 0, MAX_PICTURE_BYTES]]
  const policy = btoa(JSON.stringify({ expiration: Expiration, conditions }))
  const form = new FormData()
  const fields = {
    key: object,
    policy,
    OSSAccessKeyId: AccessKeyId,
    'x-oss-security-token': SecurityToken,
    success_action_status: '200',
    signature: base64(hmac(sha1, bytesOf(AccessKeySecret), bytesOf(policy))),
  }
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  // The file comes last: the file store ignores all fields after it.
  form.append('file', picture)
  const url = endpoints.storeUrl.replace('{bucket}', Bucket).replace('{host}', EndPoint)
  const reply = await sendFile(url, form, {}, 'POST')
  return { status: reply?.status, path: reply?.status === 200 ? `/${object}` : '' }
}

/** Resolves to the path in the file store, or to an empty string if the upload fails. */
export async function storePicture(path: string): Promise<string> {
  const [picture, key] = [await findFile(path), await fetchStoreKey()]
  if (!picture || !key) return ''
  const result = await putPicture(picture, key)
  if (result.status !== 403) return result.path
  // The server can revoke a key before it expires.
  cachedKey = undefined
  const newKey = await fetchStoreKey()
  return newKey ? (await putPicture(picture, newKey)).path : ''
}

export interface StoredFilm {
  /** Id on the server. */
  video: string
  /** Name in the file store. */
  obj: string
}

/** `attempt` keeps the id that the server gives the film, so that a retry can replace the same film. */
export async function storeFilm(
  film: Blob,
  about: { title: string; fileName: string },
  attempt: { videoId?: string },
): Promise<StoredFilm | 'refused' | 'failed'> {
  const retryFields = attempt.videoId ? ({ isRefresh: 1, videoId: attempt.videoId } as const) : undefined
  const reply = await api.images_video_uploader({ isRefresh: 2, ...retryFields, ...about })
  if (!reply) return 'refused'
  const { VideoId: video, UploadAddress = '', UploadAuth = '' } = reply.data ?? {}
  if (!video) return (toast(reply.msg || '上传失败'), 'refused')
  attempt.videoId = video
  const sent = await sendFile(UploadAddress, film, {
    'Content-Type': film.type.split(';')[0]!,
    Authorization: UploadAuth,
  })
  const { object } = (parseJson(sent?.text ?? '') ?? {}) as { object?: string }
  return sent?.status === 200 && object ? { video, obj: object } : 'failed'
}
