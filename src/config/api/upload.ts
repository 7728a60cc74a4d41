import { http, parseJson } from '@/kit/http'
import { chooseImages, readFile, type Size } from '@/kit/media'
import { loading, toast } from '@/kit/ui'
import type { Envelope } from './client'
import { storedToken } from '../session'
import { deviceInfo, methodUrl } from './request'

interface StoredFile {
  url: string
  image_id: string
}

export type UploadReply = Envelope<StoredFile> | false

const METHOD = 'images.upload'
const FAILED = '上传失败'
/** So long each picture may take while the user waits for it. */
const PATIENCE = 20_000
/** A form that sends them ahead waits longer, but not for ever: nothing else can be done meanwhile. */
const FORM_PATIENCE = 60_000
/** The indicator does not flicker away under the toast that follows. */
const LAST_LOOK = 250

interface Sending {
  path: string
  kind?: string
  extra?: Record<string, string>
  timeout?: number
}

async function send({ path, kind = 'image', extra = {}, timeout }: Sending) {
  const file = await readFile(path)
  if (!file) return null
  const form = new FormData()
  for (const [name, value] of Object.entries({ method: METHOD, upfile: path, ...extra }))
    form.append(name, value)
  // Some servers know a file by its name.
  form.append('file', file, `${kind}.${/\w+(?=;|$)/.exec(file.type)?.[0] ?? 'jpeg'}`)
  const headers = { Accept: 'application/json', platform: '4' }
  const reply = await http(methodUrl(METHOD, storedToken()), { method: 'POST', headers, body: form, timeout })
  return parseJson(reply?.text ?? '') as Envelope<StoredFile | null> | null | undefined
}

const isStored = (reply?: Envelope<StoredFile | null> | null): reply is Envelope<StoredFile> =>
  !!reply?.status && !!reply.data?.url

/**
 * Sends a file that the page already has: a picture, a cover, or a recorded voice ("audio"). A page that sends it ahead,
 * and tries again when it is needed, tells of a failure itself: `isQuiet`.
 */
export async function upload(filePath: string, fileKind = 'image', isQuiet = false): Promise<UploadReply> {
  const envelope = await send({
    path: filePath,
    kind: fileKind,
    timeout: isQuiet ? FORM_PATIENCE : undefined,
  })
  if (isStored(envelope)) return envelope
  if (!isQuiet) toast(FAILED, { blockTaps: true })
  return false
}

async function sendChosen(path: string): Promise<UploadReply> {
  const extra = { app_info: JSON.stringify(deviceInfo()) }
  const envelope = await send({ path, extra, timeout: PATIENCE })
  if (isStored(envelope)) return envelope
  toast(envelope?.msg || FAILED)
  return false
}

/**
 * Lets the user choose pictures and sends them all at once. Calls back exactly once per picture, or once with
 * false for none. The indicator stays until the last has ended, so that no form goes out without its pictures.
 */
export async function uploadImage(count: number, callback: (reply: UploadReply) => void, crop?: Size) {
  const paths = await chooseImages({ count, crop })
  if (!paths) return callback(false)
  const hideLoading = loading('上传中...')
  const sending = paths.map((path) => sendChosen(path))
  for (const one of sending) void one.then(callback)
  await Promise.all(sending)
  setTimeout(hideLoading, LAST_LOOK)
}
