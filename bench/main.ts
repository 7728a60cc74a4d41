import { rm } from 'node:fs/promises'
import { startBackend } from './backend'
import { EARLIER_PATH, buildApp, buildEarlier, isCommit, temporaryFolder } from './build'
import { measureFilmMemory, measureSwiping } from './films'
import { measureFirstPictures, writeBarePage } from './firstPicture'
import { measureLive } from './live'
import { measurePageMemory, measureOpening } from './pages'
import { openBrowser } from './phone'
import { measureLongList, measureScrolling } from './scrolling'
import { measureShifts } from './shift'
import { scriptSizes } from './sizes'

/**
 * Builds and measures the app. With names of parts, as in "npm run bench -- films live", only these run. With a commit,
 * as in "npm run bench -- HEAD~5", the part "scrolling" also measures the app of that commit, in turn with the current
 * one.
 */

const PORT = Number(process.env.PORT ?? 5990)

const printHeading = (text: string) => console.info(`\n${text}`)
const printValue = (label: string, value: string, aim = '') =>
  console.info(`  ${label.padEnd(46)}${value.padStart(10)}`, aim && `  aim ${aim}`)
const kB = (value: number) => `${value.toFixed(1)} kB`
const ms = (value: number) => `${Math.round(value)} ms`
const MB = (value: number) => `${value.toFixed(1)} MB`
const percent = (value: number) => `${value.toFixed(1)} %`

const parts = {
  async sizes() {
    const { start, shared, pages } = await scriptSizes(dist)
    printHeading('Script, packed')
    printValue('start-up and home', kB(start), '82 kB')
    printValue('what pages share, once', kB(shared), '18 kB')
    for (const { page, kB: size } of pages.slice(0, 5))
      printValue(page.slice('src/'.length), kB(size), '21 kB')
    printValue(`${pages.length - 5} further pages, each at most`, kB(pages[5]?.kB ?? 0))
  },

  async start() {
    printHeading('Largest picture of the home page, in turn with a bare page that shows it (two minutes)')
    await writeBarePage(dist)
    const first = await measureFirstPictures(browser, url)
    printValue('home page', ms(first.home))
    printValue('bare page', ms(first.bare))
    printValue('home page by bare page', (first.home / first.bare).toFixed(2), '1.3')
  },

  async pages() {
    printHeading('Opening pages from the home page (three minutes)')
    for (const { page, ms: time } of await measureOpening(browser, url)) printValue(page, ms(time))
    printHeading('Opening and leaving a page fifty times (one minute)')
    printValue('memory kept', MB(await measurePageMemory(browser, url)), '1 MB')
  },

  async scrolling() {
    const urls = [url]
    if (commit) {
      await buildEarlier(temporary, commit)
      urls.push(`${url}/${EARLIER_PATH}`)
    }
    printHeading(
      `Scrolling down the home page${commit ? `, in turn with that of ${commit}` : ''} (some minutes)`,
    )
    const [now, before] = await measureScrolling(browser, urls)
    printValue('longest task', ms(now!.longest), '50 ms')
    printValue('all tasks', ms(now!.busy))
    if (before) {
      printValue(`longest task at ${commit}`, ms(before.longest))
      printValue(`all tasks at ${commit}`, ms(before.busy))
    }
  },

  async lists() {
    printHeading('Scrolling in long lists (four minutes)')
    for (const list of ['home', 'goods'] as const)
      for (const cards of [50, 1000]) {
        const cost = await measureLongList(browser, url, list, cards)
        printValue(`${list}, ${cards} cards, longest task`, ms(cost.longest))
        printValue(`${list}, ${cards} cards, all tasks of a swipe`, ms(cost.busy))
        printValue(`${list}, ${cards} cards, script memory`, MB(cost.memory))
      }
  },

  async shift() {
    printHeading('What moves while a page opens (three minutes)')
    const found = await measureShifts(browser, url)
    for (const { page, shift } of found.slice(0, 20)) printValue(page, shift.toFixed(3), '0.05')
    printValue(`${found.length - 20} further pages, each at most`, found[20]!.shift.toFixed(3))
  },

  async films() {
    printHeading('Swiping through films (four minutes)')
    const { moving, longest } = await measureSwiping(browser, url)
    printValue('from the swipe to a moving picture', ms(moving), '300 ms')
    printValue('longest task', ms(longest), '50 ms')
    printValue('memory kept after 200 films', MB(await measureFilmMemory(browser, url, 200)), '2 MB')
  },

  async live() {
    printHeading('A live from phone to phone (two minutes)')
    const { delay, alone, crowded } = await measureLive(browser, backend)
    printValue('from the camera to a viewer', ms(delay), '2000 ms')
    printValue('backend, 2 viewers, of one core', percent(alone))
    printValue('backend, 51 viewers, of one core', percent(crowded), '3 %')
  },
}

const isPart = (word: string): word is keyof typeof parts => Object.hasOwn(parts, word)
const args = process.argv.slice(2)
const commit = args.find((word) => !isPart(word))
if (commit && !isCommit(commit)) {
  console.error(`"${commit}" is neither a part (${Object.keys(parts).join(', ')}) nor a commit.`)
  process.exit(1)
}
const namedParts = args.filter(isPart)
const chosenParts = namedParts.length ? namedParts : (Object.keys(parts) as (keyof typeof parts)[])

const temporary = await temporaryFolder()
const dist = buildApp(temporary)
// Sizes need no browser.
if (chosenParts.includes('sizes')) await parts.sizes()
const moving = chosenParts.filter((part) => part !== 'sizes')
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
