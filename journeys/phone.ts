import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { expect, test as base, type BrowserContext, type Page } from '@playwright/test'
import config from '../playwright.config'
import { readNumbers } from '../src/contract/numbers'

const FIRST_PORT = Number(process.env.JOURNEY_PORT ?? 5400)

/** Time for which the app ignores the back button after it has shown a page, in ms. */
const GUARD_TIME = 600

/** Whether the backend supports only what the contract promises. */
export const isContractOnly = Boolean(process.env.CONTRACT_ONLY)

const { launchOptions } = config.use!

/** For `test.use`: phones with a camera that play videos without a tap. */
export const withCamera = {
  permissions: ['camera', 'microphone'],
  launchOptions: {
    ...launchOptions,
    args: [
      ...launchOptions!.args!,
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      '--autoplay-policy=no-user-gesture-required',
    ],
  },
}

interface Backend {
  url: string
  post(path: string, body?: unknown): Promise<unknown>
  /**
   * Holds back the replies to a method; with "notice", the messages that an order is paid. Returns a function that ends
   * this.
   */
  hold(method: string, times?: number): Promise<() => Promise<unknown>>
  /** The last code sent to a number, if it has not been used. */
  code(mobile: string): Promise<string>
  /**
   * Signs the user in on the backend and, if given, on the page. After a restart of a backend that saves no data, call
   * it again without the page.
   */
  signIn(page?: Page): Promise<unknown>
  /** Creates the account if there is none. */
  signInAs(page: Page, mobile: string): Promise<unknown>
  stop(): Promise<unknown>
  /** `data`: the folder for the saved data, if the journey needs it after a restart. */
  start(data?: string): Promise<void>
}

const LOGIN = { token: 'journey_login', mobile: '13800000001' }
const FRIENDS_LOGIN = { token: 'friends_login', mobile: '13800000002' }

async function signIn<Phone extends Page | undefined>(
  backend: Pick<Backend, 'post'>,
  page: Phone,
  login = LOGIN,
) {
  await backend.post('/dev/session', login)
  if (!page) return page
  const { data: user } = (await backend.post(`/api?method=user.info&token=${login.token}`)) as {
    data: { id: number }
  }
  // Data that a login saves. Except for the token, none of it replaces what the app has saved since.
  const saved = { token: login.token, $owner: user.id, userInfo: user }
  await page.addInitScript((saved) => {
    // A blank page and a sandboxed frame have no storage.
    if (origin === 'null') return
    for (const [key, value] of Object.entries(saved))
      if (key === 'token' || !localStorage.getItem(`app.${key}`))
        localStorage.setItem(`app.${key}`, JSON.stringify(value))
  }, saved)
  return page
}

const HOUR_OF_DAY = 13

/**
 * Time zone in which it is early afternoon now. Sales change with the hour and the day; in this zone none of them
 * changes by itself during a journey.
 */
function afternoonZone() {
  const offset = HOUR_OF_DAY - new Date().getUTCHours()
  // In these names the sign is reversed: "GMT-8" is east of Greenwich.
  return `Etc/GMT${offset > 0 ? '-' : '+'}${Math.abs(offset)}`
}

/** Some times are sent as texts without a time zone, so server and phones need the same one. */
const ZONE = afternoonZone()

async function launchBackend(port: number, data = '') {
  const args = ['--import', 'tsx', 'server/main.ts', ...(process.env.SOURCE ? ['--dev'] : [])]
  const env = { ...process.env, PORT: String(port), DATA: data, TZ: ZONE }
  const server = spawn(process.execPath, args, { env, stdio: 'pipe' })
  let errorOutput = ''
  server.stderr.on('data', (text) => (errorOutput += text))
  await new Promise<void>((ready, failed) => {
    // The backend may print other lines before its address.
    server.stdout.on('data', (text) => String(text).includes('http://') && ready())
    server.once('close', () => failed(new Error(`The backend ended: ${errorOutput}`)))
  })
  server.stderr.pipe(process.stderr)
  return server
}

/** Uses another port if the first is taken: journeys of another working copy may run at the same time. */
async function launchOnFreePort(port: number): Promise<[ChildProcess, number]> {
  try {
    return [await launchBackend(port), port]
  } catch (error) {
    if (!/ in use/.test(String(error))) throw error
    return launchOnFreePort(port + 2)
  }
}

function stopBackend(server: ChildProcess) {
  server.kill()
  return once(server, 'exit')
}

/**
 * Browser messages about failed requests and sockets. The app shows its own messages, and many journeys cause such
 * failures on purpose.
 */
const FAILED_REQUEST = /^Failed to load resource|^WebSocket (connection to .* failed|is already in CLOSING)/

/** Records uncaught errors of a phone's pages, and logged ones: Vue logs the errors of components. */
function recordErrors(phone: BrowserContext, errors: string[]) {
  phone.on('weberror', (thrown) => errors.push(`${thrown.page()?.url()}: ${thrown.error().stack}`))
  phone.on('console', (message) => {
    if (message.type() === 'error' && !FAILED_REQUEST.test(message.text()))
      errors.push(`${message.page()?.url()}: ${message.text()}`)
  })
}

/**
 * Each worker has its own backend, which is reset before each test. With SOURCE=1 the app runs from its sources,
 * without a build.
 */
export const test = base.extend<{ freshSeed: void; errors: string[]; friend: Page }, { backend: Backend }>({
  /**
   * Any recorded error of a phone fails the journey. A journey that causes an error on purpose removes it from this
   * list.
   */
  errors: [
    async ({ browser }, use) => {
      const errors: string[] = []
      const watchPhone = (phone: BrowserContext) => recordErrors(phone, errors)
      browser.on('context', watchPhone)
      await use(errors)
      browser.off('context', watchPhone)
      expect(errors, 'errors of the pages').toEqual([])
    },
    { auto: true },
  ],
  /** A second phone with another user, who is signed in. */
  friend: async ({ browser, backend }, use) => {
    const context = await browser.newContext()
    await signIn(backend, await context.newPage(), FRIENDS_LOGIN).then(use)
    await context.close()
  },
  backend: [
    async ({}, use, worker) => {
      const [first, port] = await launchOnFreePort(FIRST_PORT + worker.parallelIndex * 10)
      let server = first
      const url = `http://127.0.0.1:${port}`
      await use({
        url,
        async post(path, body) {
          const reply = await fetch(url + path, {
            method: 'POST',
            headers: { 'Content-Type': 'application/json' },
            body: JSON.stringify(body ?? {}),
          })
          return JSON.parse(readNumbers(await reply.text())) as unknown
        },
        async hold(method, times) {
          await this.post('/dev/faults', [{ method, kind: 'hold', times }])
          return () => this.post('/dev/faults', [])
        },
        async code(mobile) {
          const reply = (await (await fetch(`${url}/dev/sms?mobile=${mobile}`)).json()) as { code: string }
          return reply.code
        },
        signIn(page) {
          return signIn(this, page)
        },
        signInAs(page, mobile) {
          return signIn(this, page, { token: `login_of_${mobile}`, mobile })
        },
        stop: () => stopBackend(server),
        async start(data) {
          server = await launchBackend(port, data)
        },
      })
      await stopBackend(server)
    },
    { scope: 'worker' },
  ],
  timezoneId: ZONE,
  baseURL: async ({ backend }, use) => use(backend.url),
  freshSeed: [
    async ({ backend }, use) => {
      await backend.post('/dev/reset')
      await backend.post('/dev/sparing', isContractOnly ? { leaves: 'empty' } : {})
      await use()
    },
    { auto: true },
  ],
})

/**
 * The top page, after it has slid in. Covered pages stay in the document but ignore taps. While the new page slides in
 * they are not `inert` yet, and one of them may have the same address.
 */
export const pageOf = (page: Page, route: string) =>
  page.locator(`.page.is-open[data-route="${route}"]:not([inert], :has(~ .is-entering))`)

/**
 * Moves `performance.now()` by `GUARD_TIME`, as if the user had waited. Timers stay as they are: some would give up
 * what the app still waits for.
 */
export const skipTapGuards = (page: Page) =>
  page.evaluate((ms) => {
    const now = performance.now.bind(performance)
    performance.now = () => now() + ms
  }, GUARD_TIME)

/** Simulates that the user looks into another app, or comes back. */
export const setHidden = (page: Page, isHidden: boolean) =>
  page.evaluate((hidden) => {
    Object.defineProperty(document, 'hidden', { configurable: true, value: hidden })
    document.dispatchEvent(new Event('visibilitychange'))
  }, isHidden)

/** Waits until the page of the address is there, then presses the phone's back button. */
export async function goBack(page: Page) {
  await page.waitForFunction(() => {
    const [open, other] = document.querySelectorAll<HTMLElement>(
      '.page.is-open:not([inert], :has(.page-wait))',
    )
    return open && !other && location.hash.slice(2).split('?')[0] === open.dataset.route
  })
  await skipTapGuards(page)
  await page.goBack()
}

export async function tapTab(page: Page, name: string) {
  await skipTapGuards(page)
  await pageOf(page, 'pages/tab/tab').getByRole('button', { name, exact: true }).click()
}

/**
 * Completes the open share sheet, and returns the link that a friend gets. Browsers that cannot share can only copy
 * it.
 */
export async function shareWithFriend(page: Page, canShare = true) {
  await page.evaluate((canShare) => {
    const send = async (link = '') => void Object.assign(window, { sent: link })
    navigator.clipboard.writeText = send
    if (canShare) navigator.share = ({ url } = {}) => send(url)
    else Reflect.deleteProperty(Navigator.prototype, 'share')
  }, canShare)
  await page.getByRole('dialog', { name: '分享到' }).getByRole('button', { name: '微信' }).click()
  await page.getByRole('button', { name: canShare ? '用其他应用分享' : '复制链接' }).click()
  await page.waitForFunction(() => 'sent' in window)
  return page.evaluate(() => (window as unknown as { sent: string }).sent)
}

/** Signs in on the login page, and waits until that has closed. */
export async function signInByCode(page: Page, backend: Backend, mobile: string) {
  const login = pageOf(page, 'pages/login/login')
  await login.getByLabel('手机号码').fill(mobile)
  await login.getByRole('button', { name: '获取验证码' }).click()
  await expect(login.getByText(/重发/)).toBeVisible()
  await login.getByLabel('验证码', { exact: true }).fill(await backend.code(mobile))
  await login.getByRole('checkbox').click()
  await login.getByRole('button', { name: '登录', exact: true }).click()
  await expect(login).toHaveCount(0)
}

export { expect }
