import type { Browser, Page } from '@playwright/test'
import { heap, median, newPhone, slowDown, swipe, workOf, type Phone } from './phone'

const REEL = '#/pages-live/zhibo/video_detail?clear_cache=1&openPage=live_list&type=videos&id=11'
const CURRENT = '.film-reel .slide:not([inert])'
const ROUNDS = 3
const SWIPES = 8
/** What somebody watches before he swipes on, in ms. */
const WATCHED = 4000
const GLANCED = 300

/** More than the backend has films: it is a page's first one again, under a number of its own. */
const AGAIN = 100_000

/** Films that go on for ever: the backend's own are finite. */
async function goOn(page: Page) {
  await page.route(/method=(discover\.synthesis|video\.)/, async (route) => {
    const url = new URL(route.request().url())
    const asked = url.searchParams
    const id = Number(asked.get('target_id'))
    const turn = Number(asked.get('page')) || Math.floor(id / AGAIN)
    if (asked.has('page')) asked.set('page', '1')
    else asked.set('target_id', String(id % AGAIN))
    const reply = (await (await route.fetch({ url: url.href })).json()) as { data: unknown }
    for (const film of [reply.data].flat() as ({ id?: number } | null)[])
      if (film?.id) film.id += AGAIN * turn
    await route.fulfill({ json: reply })
  })
}

async function open(browser: Browser, url: string) {
  const phone = await newPhone(browser)
  await goOn(phone.page)
  await phone.page.goto(`${url}/${REEL}`)
  await phone.page.locator('.film-reel video').first().waitFor({ state: 'attached' })
  await phone.page.waitForTimeout(WATCHED)
  return phone
}

/** From the moment at which the finger lets go until the next film is there and moves, in ms. */
async function turn({ page, cdp }: Phone) {
  await page.evaluate((current) => {
    const left = document.querySelector(current)
    addEventListener('pointerup', () => Object.assign(window, { turned: { left, at: performance.now() } }), {
      once: true,
    })
  }, CURRENT)
  const moving = page.waitForFunction(
    (current) => {
      const { turned } = window as { turned?: { left: Element; at: number } }
      const slide = document.querySelector(current)
      const film = slide?.querySelector('video')
      if (!turned || slide === turned.left || !film?.currentTime || film.paused) return 0
      // A drawn film is its sound, and pictures beside it.
      const isDrawn = film.classList.contains('unseen')
      if (isDrawn && !slide!.querySelector<HTMLImageElement>('.film-scenes img')?.complete) return 0
      delete (window as { turned?: object }).turned
      return performance.now() - turned.at
    },
    CURRENT,
    { polling: 'raf' },
  )
  await swipe(cdp, 600, 300)
  return (await moving).jsonValue()
}

/** Swiping through films on a slow phone: until the next one moves, and the longest task meanwhile, in ms. */
export async function swiping(browser: Browser, url: string) {
  const times: number[] = []
  const longest: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const phone = await open(browser, url)
    await slowDown(phone)
    const work = await workOf(browser, phone.page, async () => {
      for (let count = 0; count < SWIPES; count++) {
        times.push(await turn(phone))
        await phone.page.waitForTimeout(WATCHED)
      }
    })
    longest.push(work.longest)
    await phone.close()
  }
  return { moving: median(times), longest: median(longest) }
}

/** Script memory that so many films leave behind, in MB. */
export async function memoryOfFilms(browser: Browser, url: string, films: number) {
  const phone = await open(browser, url)
  const watch = async (count: number) => {
    for (let film = 0; film < count; film++) {
      await turn(phone)
      await phone.page.waitForTimeout(GLANCED)
    }
    return heap(phone)
  }
  const before = await watch(10)
  const after = await watch(films)
  await phone.close()
  return after - before
}
