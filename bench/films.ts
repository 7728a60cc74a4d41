import type { Browser, Page } from '@playwright/test'
import { heap, median, newPhone, slowDown, swipe, workOf, type Phone } from './phone'

const REEL = '#/pages-live/zhibo/video_detail?clear_cache=1&openPage=live_list&type=videos&id=11'
const CURRENT = '.film-reel .slide:not([inert])'
const ROUNDS = 3
const SWIPES = 8
/** Milliseconds between two swipes. */
const WATCHED = 4000
const GLANCED = 300

/** Added to the ids of films that are shown again, since every film in the list needs its own id. */
const AGAIN = 100_000

/** Makes the list of films endless: the server has only a few, so their ids are counted up. */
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

/** Milliseconds from the end of a swipe until the next film is visible and plays. */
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
      // A film made of pictures has only its sound in the `<video>`. The pictures are next to it.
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

/** Swipes through films on a slow phone. Returns the time until the next film plays and the longest task, in ms. */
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

/** Script memory that is not released after watching `films` films, in MB. */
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
