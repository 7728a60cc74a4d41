import type { Browser, Page } from '@playwright/test'
import { scriptMemory, median, newPhone, slowDown, swipe, measureWork, type Phone } from './phone'

const REEL = '#/pages-live/zhibo/video_detail?clear_cache=1&openPage=live_list&type=videos&id=11'
const CURRENT = '.film-reel .slide:not([inert])'
const ROUNDS = 3
const SWIPES = 8
/** In ms. */
const WATCH_TIME = 4000
const SHORT_WATCH_TIME = 300

/** Added to the ids of the films once more on each page, since every film in the list needs its own id. */
const REPEAT_ID_OFFSET = 100_000

/** Makes the list of films endless: the server has only a few, so their ids are counted up. */
async function repeatFilms(page: Page) {
  await page.route(/method=(discover\.synthesis|video\.)/, async (route) => {
    const url = new URL(route.request().url())
    const query = url.searchParams
    const id = Number(query.get('target_id'))
    const repetition = Number(query.get('page')) || Math.floor(id / REPEAT_ID_OFFSET)
    if (query.has('page')) query.set('page', '1')
    else query.set('target_id', String(id % REPEAT_ID_OFFSET))
    const reply = (await (await route.fetch({ url: url.href })).json()) as { data: unknown }
    for (const film of [reply.data].flat() as ({ id?: number } | null)[])
      if (film?.id) film.id += REPEAT_ID_OFFSET * repetition
    await route.fulfill({ json: reply })
  })
}

async function openReel(browser: Browser, url: string) {
  const phone = await newPhone(browser)
  await repeatFilms(phone.page)
  await phone.page.goto(`${url}/${REEL}`)
  await phone.page.locator('.film-reel video').first().waitFor({ state: 'attached' })
  await phone.page.waitForTimeout(WATCH_TIME)
  return phone
}

/** Milliseconds from the end of a swipe until the next film is visible and plays. */
async function swipeToNext({ page, cdp }: Phone) {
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
export async function measureSwiping(browser: Browser, url: string) {
  const times: number[] = []
  const longest: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const phone = await openReel(browser, url)
    await slowDown(phone)
    const work = await measureWork(browser, phone.page, async () => {
      for (let count = 0; count < SWIPES; count++) {
        times.push(await swipeToNext(phone))
        await phone.page.waitForTimeout(WATCH_TIME)
      }
    })
    longest.push(work.longest)
    await phone.close()
  }
  return { moving: median(times), longest: median(longest) }
}

/** Script memory that is not released after watching `films` films, in MB. */
export async function measureFilmMemory(browser: Browser, url: string, films: number) {
  const phone = await openReel(browser, url)
  const watch = async (count: number) => {
    for (let film = 0; film < count; film++) {
      await swipeToNext(phone)
      await phone.page.waitForTimeout(SHORT_WATCH_TIME)
    }
    return scriptMemory(phone)
  }
  const before = await watch(10)
  const after = await watch(films)
  await phone.close()
  return after - before
}
