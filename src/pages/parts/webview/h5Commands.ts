import { isLoginStep, navigateTo, redirectTo } from '@/config/common/navigation'
import { db } from '@/config/db'
import { delParams } from '@/config/h5Address'
import { getLocation } from '@/config/location'
import type { Stored } from '@/config/stored'
import { tools } from '@/config/tools'
import { pay, type PayRequest } from '@/kit/pay'
import { share, type ShareRequest } from '@/kit/share'
import { back, relaunch, switchTab } from '@/kit/stack'
import { toast } from '@/kit/ui'

const FROM_H5 = 'vomo-front'
const FROM_APP = 'vomo-front-app'
/** Milliseconds before the H5 page is told to delete the callback of a request. */
const CLEAN_AFTER = 500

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
interface Host {
  post(message: object): void
  announced(): void
  setTitle(title: string): void
  openShare(content: ShareContent): void
}

export function sendToH5(host: Host, cmd: string, data?: unknown, func?: string) {
  // Distinguishes two messages with the same content.
  const _time = `${Date.now()}_${Math.floor(Math.random() * 10000)}`
  host.post({ platform: FROM_APP, cmd, func, data, _time })
}

function clean(host: Host, { func }: Request) {
  setTimeout(() => sendToH5(host, 'cleanFunc', func), CLEAN_AFTER)
}

function answer(host: Host, request: Request, data: unknown, cmd = request.cmd) {
  sendToH5(host, cmd, data, request.func)
  clean(host, request)
}

function sendStorage(request: Request, host: Host) {
  const stored = db.keys().map((key) => ({ key, value: db.get(key) }))
  if (stored.length) answer(host, request, stored, 'asyncStorage')
  else clean(host, request)
}

/** Fields of a value from the H5 page, all of which may be missing. */
function record<Fields>(value: unknown): Partial<Fields> {
  return typeof value === 'object' && value ? value : {}
}

/** Commands that the platform's own H5 pages can send. Their names are fixed by those pages. */
const commands: Record<string, (request: Request, host: Host) => void> = {
  onload(request, host) {
    host.announced()
    sendStorage(request, host)
  },
  asyncStorage: sendStorage,
  getStorage: (request, host) => answer(host, request, request.key ? db.get(request.key) : ''),
  setStorage({ data }) {
    const { key, value } = record<{ key: keyof Stored; value: never }>(data)
    if (key) db.set(key, value)
  },

  goback: () => back(),
  gohome: () => redirectTo('/pages/tab/tab'),
  navigateTo: ({ data }) => navigateTo(String(data)),
  switchTab: ({ data }) => switchTab(String(data)),
  reLaunch: ({ data }) => isLoginStep(String(data)) || relaunch(String(data)),
  settitle: ({ data }, host) => host.setTitle(record<{ title: string }>(data).title ?? ''),

  goshare({ data }) {
    const request = record<ShareRequest>(data)
    void share({ ...request, href: request.href && delParams(request.href) } as ShareRequest)
  },
  showShareView({ data }, host) {
    const { url = '', title = '', summary = '', image_url = '' } = record<ShareContent>(data)
    host.openShare({ url: url && delParams(url), title, summary, image_url })
  },

  async pay(request, host) {
    const payment = record<PayRequest>(request.data)
    if (!payment.provider) return
    const isServed = payment.provider !== 'wxpay'
    if (!isServed) toast('暂不支持微信支付')
    answer(host, request, { payStatus: isServed && (await pay(payment as PayRequest)) })
  },
  scan(request, host) {
    const { type } = record<{ type: number }>(request.data)
    if (type !== undefined) void tools.scanQRCode(type, (scan) => answer(host, request, scan))
  },
  getLocation: (request, host) => getLocation((state, obj) => answer(host, request, { state, obj })),
  toMapAPP({ data }) {
    const { coordinate, store_name = '' } = record<{ coordinate: number[]; store_name: string }>(data)
    const [latitude, longitude] = coordinate ?? []
    if (latitude !== undefined && longitude !== undefined)
      void tools.toMapAPP(latitude, longitude, store_name)
  },
}

/** Runs a command from the H5 page. Ignores all other messages. */
export function handleH5Message(host: Host, value: unknown) {
  const request = record<Request & { platform: string }>(value)
  const { cmd = '' } = request
  if (request.platform === FROM_H5 && Object.hasOwn(commands, cmd)) commands[cmd]!({ ...request, cmd }, host)
}
