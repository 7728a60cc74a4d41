import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { expect, test as base, type BrowserContext, type Page } from '@playwright/test'
import config from '../playwright.config'
import { readNumbers } from '../src/contract/numbers'

const FIRST_PORT = Number(process.env.JOURNEY_PORT ?? 5400)

/** The longest time for which the app takes no second tap on the bar, nor a back press after a page has come. */
const GUARDS = 600

/** The backend says no more than the contract promises: whatever it does beyond that is not there. */
export const isContractOnly = Boolean(process.env.SPARING)

const { launchOptions } = config.use!

/** For `test.use`: phones that have a camera, and play what they are sent without a tap. */
export const filming = {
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
  /** Keeps the answers to a method back. Gives the way to let them go. */
  hold(method: string, times?: number): Promise<() => Promise<unknown>>
  /** The last login code sent to a number. */
  code(mobile: string): Promise<string>
  /** Opens the app with a login. After a restart the backend has to be told of it again. */
  signIn(page?: Page): Promise<unknown>
  /** The same for somebody else, who need not have an account yet. */
  signInAs(page: Page, mobile: string): Promise<unknown>
  stop(): Promise<unknown>
  /** `data`: the folder that keeps what people do, where a journey needs it after a restart. */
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
  // As a login leaves it. What the app has learned of the user since stays.
  const kept = { token: login.token, $owner: user.id, userInfo: user }
  await page.addInitScript((kept) => {
    // A blank page and a frame that is kept apart have no store.
    if (origin === 'null') return
    for (const [key, value] of Object.entries(kept))
      if (key === 'token' || !localStorage.getItem(`app.${key}`))
        localStorage.setItem(`app.${key}`, JSON.stringify(value))
  }, kept)
  return page
}

const HOUR_OF_DAY = 13

/**
 * Where it is early afternoon at this moment. Sales change with the hour and the day: seen from there, none does so
 * during a journey.
 */
function afternoonZone() {
  const ahead = HOUR_OF_DAY - new Date().getUTCHours()
  // These names count westwards.
  return `Etc/GMT${ahead > 0 ? '-' : '+'}${Math.abs(ahead)}`
}

/** Times travel as texts without a zone: shop and phone share one. */
const ZONE = afternoonZone()

async function launch(port: number, data = '') {
  const args = ['--import', 'tsx', 'server/main.ts', ...(process.env.SOURCE ? ['--dev'] : [])]
  const env = { ...process.env, PORT: String(port), DATA: data, TZ: ZONE }
  const server = spawn(process.execPath, args, { env, stdio: 'pipe' })
  let complaints = ''
  server.stderr.on('data', (text) => (complaints += text))
  await new Promise<void>((ready, failed) => {
    // It may have other things to say before its address.
    server.stdout.on('data', (text) => String(text).includes('http://') && ready())
    server.once('close', () => failed(new Error(`The backend ended: ${complaints}`)))
  })
  server.stderr.pipe(process.stderr)
  return server
}

/** Journeys of another copy may run beside these: a port that is taken is left to them. */
async function launchBeside(port: number): Promise<[ChildProcess, number]> {
  try {
    return [await launch(port), port]
  } catch (error) {
    if (!/ in use/.test(String(error))) throw error
    return launchBeside(port + 2)
  }
}

function end(server: ChildProcess) {
  server.kill()
  return once(server, 'exit')
}

/**
 * What the browser says of a request or a line that failed. The app has its own words for that, and journeys bring it
 * about: one that stands between phone and server may hand a message on to a line that has just closed.
 */
const FAILED_REQUEST = /^Failed to load resource|^WebSocket (connection to .* failed|is already in CLOSING)/

/** Notes what the pages of a phone throw, and what is caught and logged for them: Vue does so with a component's error. */
function listen(phone: BrowserContext, errors: string[]) {
  phone.on('weberror', (thrown) => errors.push(`${thrown.page()?.url()}: ${thrown.error().stack}`))
  phone.on('console', (message) => {
    if (message.type() === 'error' && !FAILED_REQUEST.test(message.text()))
      errors.push(`${message.page()?.url()}: ${message.text()}`)
  })
}

/**
 * Each worker has a backend of its own, back at its seed before each test. With SOURCE=1 the app comes straight
 * from its sources, without a build.
 */
export const test = base.extend<{ freshSeed: void; errors: string[]; friend: Page }, { backend: Backend }>({
  /** An error on any phone fails the journey. One that brings an error about on purpose takes it out of this list. */
  errors: [
    async ({ browser }, use) => {
      const errors: string[] = []
      const hear = (phone: BrowserContext) => listen(phone, errors)
      browser.on('context', hear)
      await use(errors)
      browser.off('context', hear)
      expect(errors, 'errors of the pages').toEqual([])
    },
    { auto: true },
  ],
  /** A second phone, whose owner is signed in. */
  friend: async ({ browser, backend }, use) => {
    const context = await browser.newContext()
    await signIn(backend, await context.newPage(), FRIENDS_LOGIN).then(use)
    await context.close()
  },
  backend: [
    async ({}, use, worker) => {
      const [first, port] = await launchBeside(FIRST_PORT + worker.parallelIndex * 10)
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
        stop: () => end(server),
        async start(data) {
          server = await launch(port, data)
        },
      })
      await end(server)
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
 * The page on top, once it has slid in. Those beneath it stay drawn, but take no taps; while it slides they are not
 * closed off yet, and one of them may have the same address.
 */
export const pageOf = (page: Page, route: string) =>
  page.locator(`.page.is-open[data-route="${route}"]:not([inert], :has(~ .is-entering))`)

/**
 * Lets the guards run out, as a person's pause would. Only the clock that they read is moved: timers would run out
 * before the answers came that they wait for.
 */
export const skipTapGuards = (page: Page) =>
  page.evaluate((ms) => {
    const now = performance.now.bind(performance)
    performance.now = () => now() + ms
  }, GUARDS)

/** The phone's back button, pressed once the page is there. */
export async function goBack(page: Page) {
  await expect(page.locator('.page.is-open:not([inert]):not(:has(.page-wait))')).toHaveCount(1)
  await skipTapGuards(page)
  await page.goBack()
}

/** Chooses in the bar of the main page. */
export async function tapTab(page: Page, name: string) {
  await skipTapGuards(page)
  await pageOf(page, 'pages/tab/tab').getByRole('button', { name, exact: true }).click()
}

/** Signs in on the login page, which then leads back to where it was opened. */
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
