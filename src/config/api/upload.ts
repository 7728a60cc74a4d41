import { watch } from 'vue'
import { LOGIN_EXPIRED } from '@/contract/codes'
import { parseJson, sendFile } from '@/kit/http'
import { chooseImages, readFile, type Size } from '@/kit/media'
import { topPage, type Page } from '@/kit/stack'
import { loading, toast } from '@/kit/ui'
import { waitForLogin } from '../heldRequests'
import { storedToken } from '../session'
import { loginExpired, type Envelope } from './client'
import { deviceInfo, methodUrl } from './request'

interface StoredFile {
  url: string
  image_id: string
}

export type UploadReply = Envelope<StoredFile> | false

const METHOD = 'images.upload'
const FAILED = '上传失败'
/** When no picture has arrived by then, the user is told so. Those that come later count all the same. */
const PATIENCE = 20_000
/** The indicator does not flicker away under the toast that follows. */
const LAST_LOOK = 250

type Answer = Envelope<StoredFile | null> | null | undefined

const isStored = (answer: Answer): answer is Envelope<StoredFile> => !!answer?.status && !!answer.data?.url
const isSignedOut = (answer: Answer) => Number(answer?.data) === LOGIN_EXPIRED

async function send(path: string, kind = 'image', extra: Record<string, string> = {}): Promise<Answer> {
  const file = await readFile(path)
  if (!file) return null
  const form = new FormData()
  for (const [name, value] of Object.entries({ method: METHOD, upfile: path, ...extra }))
    form.append(name, value)
  // Some servers know a file by its name.
  form.append('file', file, `${kind}.${/\w+(?=;|$)/.exec(file.type)?.[0] ?? 'jpeg'}`)
  const headers = { Accept: 'application/json', platform: '4' }
  const [page, token] = [topPage(), storedToken()]
  const reply = await sendFile(methodUrl(METHOD, token), form, headers, 'POST')
  const answer = parseJson(reply?.text ?? '') as Answer
  if (isSignedOut(answer) && token === storedToken()) loginExpired(page)
  return answer
}

/**
 * Sends a file that the page already has: a picture, a cover, or a recorded voice ("audio"). A page that sends it ahead,
 * and tries again when it is needed, tells of a failure itself: `isQuiet`.
 */
export async function upload(filePath: string, fileKind = 'image', isQuiet = false): Promise<UploadReply> {
  const answer = await send(filePath, fileKind)
  if (isStored(answer)) return answer
  if (!isQuiet) toast(FAILED, { blockTaps: true })
  return false
}

/** Sends pictures all at once, and gives those that were refused for want of a login. */
async function sendChosen(paths: string[], callback: (reply: UploadReply) => void, page?: Page) {
  const refused: string[] = []
  const extra = { app_info: JSON.stringify(deviceInfo()) }
  const fail = (text = FAILED) => {
    toast(text)
    callback(false)
  }
  const hideLoading = loading('上传中...')
  // Whoever goes back does not wait for them elsewhere.
  watch(() => page?.isClosed, hideLoading)
  const patience = setTimeout(fail, PATIENCE)
  const sending = paths.map(async (path) => {
    const answer = await send(path, 'image', extra)
    clearTimeout(patience)
    if (isSignedOut(answer)) refused.push(path)
    if (isStored(answer)) callback(answer)
    else fail(answer?.msg || FAILED)
  })
  await Promise.all(sending)
  // Nobody can sign in beneath it.
  if (refused.length) hideLoading()
  else setTimeout(hideLoading, LAST_LOOK)
  return refused
}

/**
 * Lets the user choose pictures and sends them. Calls back once per picture, or once with false for none; also with false
 * while none has arrived for long. The indicator stays until the last has ended, so that no form goes out without its
 * pictures.
 */
export async function uploadImage(count: number, callback: (reply: UploadReply) => void, crop?: Size) {
  const paths = await chooseImages({ count, crop })
  if (!paths) return callback(false)
  const page = topPage()
  const refused = await sendChosen(paths, callback, page)
  // Whoever has signed in again does not want to choose again.
  if (refused.length && page && (await waitForLogin(page)) && !page.isClosed)
    await sendChosen(refused, callback, page)
}
