import { rm } from 'node:fs/promises'
import { startBackend } from './backend'
import { BEFORE, build, buildBefore, isCommit, temporaryFolder } from './build'
import { memoryOfFilms, swiping } from './films'
import { firstPictures, writeBarePage } from './firstPicture'
import { live } from './live'
import { memoryKept, opening } from './pages'
import { openBrowser } from './phone'
import { longList, scrolling } from './scrolling'
import { shifts } from './shift'
import { scriptSizes } from './sizes'

/**
 * Builds the app and prints its sizes and its times on an average phone, each with its target. With names of parts, as
 * in "npm run bench -- films live", only these run. With a commit, as in "npm run bench -- HEAD~5", scrolling is also
 * measured in the app of that commit, in turn with the current one.
 */
const PORT = Number(process.env.PORT ?? 5990)

const step = (text: string) => console.info(`\n${text}`)
const line = (label: string, value: string, aim = '') =>
  console.info(`  ${label.padEnd(46)}${value.padStart(10)}`, aim && `  aim ${aim}`)
const kB = (value: number) => `${value.toFixed(1)} kB`
const ms = (value: number) => `${Math.round(value)} ms`
const MB = (value: number) => `${value.toFixed(1)} MB`
const percent = (value: number) => `${value.toFixed(1)} %`

const parts = {
  async sizes() {
    const { start, shared, pages } = await scriptSizes(dist)
    step('Script, packed')
    line('start-up and home', kB(start), '80 kB')
    line('what pages share, once', kB(shared), '18 kB')
    for (const { page, kB: size } of pages.slice(0, 5)) line(page.slice('src/'.length), kB(size), '20 kB')
    line(`${pages.length - 5} further pages, each at most`, kB(pages[5]?.kB ?? 0))
  },

  async start() {
    step('Largest picture of the home page, in turn with a bare page that shows it (two minutes)')
    await writeBarePage(dist)
    const first = await firstPictures(browser, url)
    line('home page', ms(first.home))
    line('bare page', ms(first.bare))
    line('home page by bare page', (first.home / first.bare).toFixed(2), '1.3')
  },

  async pages() {
    step('Opening pages from the home page (three minutes)')
    for (const { page, ms: time } of await opening(browser, url)) line(page, ms(time))
    step('Opening and leaving a page fifty times (one minute)')
    line('memory kept', MB(await memoryKept(browser, url)), '1 MB')
  },

  async scrolling() {
    const urls = [url]
    if (commit) {
      await buildBefore(temporary, commit)
      urls.push(`${url}/${BEFORE}`)
    }
    step(`Scrolling down the home page${commit ? `, in turn with that of ${commit}` : ''} (some minutes)`)
    const [now, before] = await scrolling(browser, urls)
    line('longest task', ms(now!.longest), '50 ms')
    line('all tasks', ms(now!.busy))
    if (before) {
      line(`longest task at ${commit}`, ms(before.longest))
      line(`all tasks at ${commit}`, ms(before.busy))
    }
  },

  async lists() {
    step('Scrolling in long lists (four minutes)')
    for (const list of ['home', 'goods'] as const)
      for (const cards of [50, 1000]) {
        const cost = await longList(browser, url, list, cards)
        line(`${list}, ${cards} cards, longest task`, ms(cost.longest))
        line(`${list}, ${cards} cards, all tasks of a swipe`, ms(cost.busy))
        line(`${list}, ${cards} cards, script memory`, MB(cost.memory))
      }
  },

  async shift() {
    step('What moves while a page opens (three minutes)')
    const found = await shifts(browser, url)
    for (const { page, shift } of found.slice(0, 20)) line(page, shift.toFixed(3), '0.05')
    line(`${found.length - 20} further pages, each at most`, found[20]!.shift.toFixed(3))
  },

  async films() {
    step('Swiping through films (four minutes)')
    const { moving, longest } = await swiping(browser, url)
    line('from the swipe to a moving picture', ms(moving), '300 ms')
    line('longest task', ms(longest), '50 ms')
    line('memory kept after 200 films', MB(await memoryOfFilms(browser, url, 200)), '2 MB')
  },

  async live() {
    step('A live from phone to phone (two minutes)')
    const { delay, alone, crowded } = await live(browser, backend)
    line('from the camera to a viewer', ms(delay), '2000 ms')
    line('backend, 2 viewers, of one core', percent(alone))
    line('backend, 51 viewers, of one core', percent(crowded), '3 %')
  },
}

const isPart = (word: string): word is keyof typeof parts => Object.hasOwn(parts, word)
const words = process.argv.slice(2)
const commit = words.find((word) => !isPart(word))
if (commit && !isCommit(commit)) {
  console.error(`"${commit}" is neither a part (${Object.keys(parts).join(', ')}) nor a commit.`)
  process.exit(1)
}
const named = words.filter(isPart)
const chosen = named.length ? named : (Object.keys(parts) as (keyof typeof parts)[])

const temporary = await temporaryFolder()
const dist = build(temporary)
// Sizes need no browser.
if (chosen.includes('sizes')) await parts.sizes()
const moving = chosen.filter((part) => part !== 'sizes')
if (!moving.length) {
  await rm(temporary, { recursive: true })
  process.exit(0)
}

const backend = await startBackend(PORT, dist)
const { url } = backend
const browser = await openBrowser()

for (const part of moving) await parts[part]()

await browser.close()
backend.stop()
await rm(temporary, { recursive: true })
process.exit(0)
