import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Browser } from '@playwright/test'
import { firstPicture } from '../server/home/homeTabs'
import { responsiveAttributes } from '../src/domain/picture'
import { median, newPhone, slowDown } from './phone'

const ROUNDS = 9
const HOME = '#/pages/tab/tab'
const BARE_PAGE = 'bare.html'

/** Writes a page that only shows the home page's first picture. The home page is compared with it. */
export async function writeBarePage(dist: string) {
  const { srcset, sizes } = responsiveAttributes(firstPicture(Date.now() / 1000)!, 750)
  const viewport = '<meta name="viewport" content="width=device-width">'
  const image = `<img srcset="${srcset}" sizes="${sizes}" style="width:100%">`
  await writeFile(join(dist, BARE_PAGE), `<!doctype html>${viewport}${image}`)
}

async function visit(browser: Browser, address: string) {
  const phone = await newPhone(browser)
  const { page } = phone
  await slowDown(phone)
  await page.addInitScript(() => {
    new PerformanceObserver((list) => {
      Object.assign(window, { largest: list.getEntries().at(-1)!.startTime })
    }).observe({ type: 'largest-contentful-paint', buffered: true })
  })
  await page.goto(address)
  await page.waitForTimeout(4000)
  const time = await page.evaluate(() => (window as unknown as { largest: number }).largest)
  await phone.close()
  return time
}

/** Time until the largest picture is rendered, in ms: on the home page and on the bare page, measured in turn. */
export async function measureFirstPictures(browser: Browser, url: string) {
  const home: number[] = []
  const bare: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    bare.push(await visit(browser, `${url}/${BARE_PAGE}`))
    home.push(await visit(browser, `${url}/${HOME}`))
  }
  return { home: median(home), bare: median(bare) }
}
