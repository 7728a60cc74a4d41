import type { ComponentPublicInstance } from 'vue'
import { isLoginStep, navigateTo, redirectTo } from '@/config/common/navigation'
import { db } from '@/config/db'
import { delParams } from '@/config/h5Address'
import { getLocation } from '@/config/location'
import type { Stored } from '@/config/stored'
import { tools } from '@/config/tools'
import { pay, type PayRequest } from '@/kit/pay'
import { share, type ShareRequest } from '@/kit/share'
import { back, relaunch, switchTab, topPage } from '@/kit/stack'
import { toast } from '@/kit/ui'

const FROM_H5 = 'vomo-front'
const FROM_APP = 'vomo-front-app'
/** Milliseconds before the H5 page is told to delete the callback of a request. */
const CLEAN_DELAY = 500

export interface ShareContent {
  url: string
  title: string
  summary: string
  image_url: string
}

interface Request {
  cmd: string
  /** Name of the callback in the H5 page that receives the reply. */
  func?: string
  key?: keyof Stored
  data?: unknown
}

/** The page of the app that shows the H5 page. */
interface Host extends ComponentPublicInstance {
  post(message: object): void
  handleOnload(): void
  setTitle(title: string): void
  openShare(content: ShareContent): void
}

export function sendToH5(host: Host, cmd: string, data?: unknown, func?: string) {
  // Distinguishes two messages with the same content.
  const _time = `${Date.now()}_${Math.floor(Math.random() * 10000)}`
  host.post({ platform: FROM_APP, cmd, func, data, _time })
}

function deleteCallback(host: Host, { func }: Request) {
  setTimeout(() => sendToH5(host, 'cleanFunc', func), CLEAN_DELAY)
}

function reply(host: Host, request: Request, data: unknown, cmd = request.cmd) {
  sendToH5(host, cmd, data, request.func)
  deleteCallback(host, request)
}

function sendStorage(request: Request, host: Host) {
  const stored = db.keys().map((key) => ({ key, value: db.get(key) }))
  if (stored.length) reply(host, request, stored, 'asyncStorage')
  else deleteCallback(host, request)
}

/** Fields of a value from the H5 page, all of which may be missing. */
function readFields<Fields>(value: unknown): Partial<Fields> {
  return typeof value === 'object' && value ? value : {}
}

/** Commands that the platform's own H5 pages can send. Their names are fixed by those pages. */
const commands: Record<string, (request: Request, host: Host) => void> = {
  onload(request, host) {
    host.handleOnload()
    sendStorage(request, host)
  },
  asyncStorage: sendStorage,
  getStorage: (request, host) => reply(host, request, request.key ? db.get(request.key) : ''),
  setStorage({ data }) {
    const { key, value } = readFields<{ key: keyof Stored; value: never }>(data)
    if (key) db.set(key, value)
  },

  // After a double tap, the second message can come when the page has closed.
  goback: (_request, host) => topPage()?.vm === host && back(),
  gohome: () => redirectTo('/pages/tab/tab'),
  navigateTo: ({ data }) => navigateTo(String(data)),
  switchTab: ({ data }) => switchTab(String(data)),
  reLaunch: ({ data }) => isLoginStep(String(data)) || relaunch(String(data)),
  settitle: ({ data }, host) => host.setTitle(readFields<{ title: string }>(data).title ?? ''),

  goshare({ data }) {
    const request = readFields<ShareRequest>(data)
    void share({ ...request, href: request.href && delParams(request.href) } as ShareRequest)
  },
  showShareView({ data }, host) {
    const { url = '', title = '', summary = '', image_url = '' } = readFields<ShareContent>(data)
    host.openShare({ url: url && delParams(url), title, summary, image_url })
  },

  async pay(request, host) {
    const payment = readFields<PayRequest>(request.data)
    if (!payment.provider) return
    const isSupported = payment.provider !== 'wxpay'
    if (!isSupported) toast('暂不支持微信支付')
    reply(host, request, { payStatus: isSupported && (await pay(payment as PayRequest)) === true })
  },
  scan(request, host) {
    const { type } = readFields<{ type: number }>(request.data)
    if (type !== undefined) void tools.scanQRCode(type, (scan) => reply(host, request, scan))
  },
  getLocation: (request, host) => getLocation((state, obj) => reply(host, request, { state, obj })),
  toMapAPP({ data }) {
    const { coordinate, store_name = '' } = readFields<{ coordinate: number[]; store_name: string }>(data)
    const [latitude, longitude] = coordinate ?? []
    if (latitude !== undefined && longitude !== undefined)
      void tools.toMapAPP(latitude, longitude, store_name)
  },
}

/** Ignores messages that are not commands. */
export function handleH5Message(host: Host, value: unknown) {
  const request = readFields<Request & { platform: string }>(value)
  const { cmd = '' } = request
  if (request.platform === FROM_H5 && Object.hasOwn(commands, cmd)) commands[cmd]!({ ...request, cmd }, host)
}
