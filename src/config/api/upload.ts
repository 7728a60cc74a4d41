import { LOGIN_EXPIRED } from '@/contract/codes'
import { parseJson, sendFile } from '@/kit/http'
import { chooseImages, readFile, type Size } from '@/kit/media'
import { topPage, type Page } from '@/kit/stack'
import { loading, toast } from '@/kit/ui'
import { waitForLogin } from '../heldRequests'
import { storedToken } from '../session'
import { handleExpiredLogin, type Envelope } from './client'
import { deviceInfo, methodUrl } from './request'

interface StoredFile {
  url: string
  image_id: string
}

export type UploadReply = Envelope<StoredFile> | false

const METHOD = 'images.upload'
const FAILED = '上传失败'
/** Milliseconds after which an error is reported if no upload has ended. Pictures that arrive later still count. */
const UPLOAD_TIMEOUT = 20_000
/** Milliseconds before the loading indicator is hidden. */
const HIDE_DELAY = 250

type ParsedReply = Envelope<StoredFile | null> | null | undefined

const isStored = (envelope: ParsedReply): envelope is Envelope<StoredFile> =>
  !!envelope?.status && !!envelope.data?.url
const isSignedOut = (envelope: ParsedReply) => Number(envelope?.data) === LOGIN_EXPIRED

async function send(path: string, kind = 'image', extra: Record<string, string> = {}): Promise<ParsedReply> {
  const file = await readFile(path)
  if (!file) return null
  const form = new FormData()
  for (const [name, value] of Object.entries({ method: METHOD, upfile: path, ...extra }))
    form.append(name, value)
  // Some servers recognise the file type by the extension.
  form.append('file', file, `${kind}.${/\w+(?=;|$)/.exec(file.type)?.[0] ?? 'jpeg'}`)
  const headers = { Accept: 'application/json', platform: '4' }
  const [page, token] = [topPage(), storedToken()]
  const reply = await sendFile(methodUrl(METHOD, token), form, headers, 'POST')
  const envelope = parseJson(reply?.text ?? '') as ParsedReply
  if (isSignedOut(envelope) && token === storedToken()) handleExpiredLogin(token, page)
  return envelope
}

/**
 * Uploads a local file: a picture or a voice recording ("audio"). With `isQuiet`, only a refusal is shown: callers handle
 * other errors themselves, for example by a retry.
 */
export async function upload(filePath: string, fileKind = 'image', isQuiet = false): Promise<UploadReply> {
  const envelope = await send(filePath, fileKind)
  if (isStored(envelope)) return envelope
  const reason = isSignedOut(envelope) ? '' : envelope?.msg
  if (reason || !isQuiet) toast(reason || FAILED, { blockTaps: true })
  return false
}

/**
 * Uploads all pictures at once, and calls back in their order. Resolves to those that were refused for lack of a valid
 * login.
 */
async function uploadAll(paths: string[], callback: (reply: UploadReply) => void, page?: Page) {
  const refused: string[] = []
  const extra = { app_info: JSON.stringify(deviceInfo()) }
  const fail = (text = FAILED) => {
    if (!page?.isClosed) toast(text)
    callback(false)
  }
  const hideLoading = loading('上传中...')
  const timeout = setTimeout(fail, UPLOAD_TIMEOUT)
  const uploads = paths.map(async (path) => {
    const envelope = await send(path, 'image', extra)
    clearTimeout(timeout)
    if (isSignedOut(envelope)) refused.push(path)
    // The browser would keep the picture in memory until the app is closed.
    else URL.revokeObjectURL(path)
    if (isStored(envelope)) return envelope
    fail(envelope?.msg || FAILED)
  })
  for (const upload of uploads) {
    const envelope = await upload
    if (envelope) callback(envelope)
  }
  // The indicator would block the login page.
  if (refused.length) hideLoading()
  else setTimeout(hideLoading, HIDE_DELAY)
  return refused
}

/**
 * Lets the user choose pictures and uploads them. Calls back with the result of each upload, and with false if none was
 * chosen or none has ended after `UPLOAD_TIMEOUT`. A loading indicator keeps the user from sending a form without its
 * pictures.
 */
export async function uploadImage(count: number, callback: (reply: UploadReply) => void, crop?: Size) {
  const paths = await chooseImages({ count, crop })
  if (!paths) return callback(false)
  const page = topPage()
  const refused = await uploadAll(paths, callback, page)
  // Uploads the same pictures after the login, so that the user need not choose them again.
  if (refused.length && page && (await waitForLogin(page)) && !page.isClosed)
    await uploadAll(refused, callback, page)
}
