import { rm } from 'node:fs/promises'
import { startServer } from '../server/server'
import { BEFORE, build, buildBefore, temporaryFolder } from './build'
import { firstPictures, writeBarePage } from './firstPicture'
import { memoryKept, opening } from './pages'
import { openBrowser } from './phone'
import { longList, scrolling } from './scrolling'
import { scriptSizes } from './sizes'

/**
 * Builds the app and prints how heavy and how quick it is on a middling phone. Aims stand behind the figures. With
 * a commit, as in "npm run bench -- HEAD~5", it scrolls through the app of that time as well, in turn with today's.
 */
const PORT = Number(process.env.PORT ?? 5990)
const [commit] = process.argv.slice(2)

const step = (text: string) => console.info(`\n${text}`)
const line = (label: string, value: string, aim = '') =>
  console.info(`  ${label.padEnd(46)}${value.padStart(10)}`, aim && `  aim ${aim}`)
const kB = (value: number) => `${value.toFixed(1)} kB`
const ms = (value: number) => `${Math.round(value)} ms`
const MB = (value: number) => `${value.toFixed(1)} MB`

const temporary = await temporaryFolder()
const dist = build(temporary)
const { start, shared, pages } = await scriptSizes(dist)
step('Script, packed')
line('start-up and home', kB(start), '80 kB')
line('what pages share, once', kB(shared), '18 kB')
for (const { page, kB: size } of pages.slice(0, 5)) line(page.slice('src/'.length), kB(size), '20 kB')
line(`${pages.length - 5} further pages, each at most`, kB(pages[5]?.kB ?? 0))

await writeBarePage(dist)
await startServer({ port: PORT, host: '127.0.0.1', app: dist })
const url = `http://127.0.0.1:${PORT}`
const browser = await openBrowser()

step('Largest picture of the home page, in turn with a bare page that shows it (two minutes)')
const first = await firstPictures(browser, url)
line('home page', ms(first.home))
line('bare page', ms(first.bare))
line('home page by bare page', (first.home / first.bare).toFixed(2), '1.3')

step('Opening pages from the home page (three minutes)')
for (const { page, ms: time } of await opening(browser, url)) line(page, ms(time))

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

step('Scrolling in long lists (four minutes)')
for (const list of ['home', 'goods'] as const)
  for (const cards of [50, 1000]) {
    const cost = await longList(browser, url, list, cards)
    line(`${list}, ${cards} cards, longest task`, ms(cost.longest))
    line(`${list}, ${cards} cards, all tasks of a swipe`, ms(cost.busy))
    line(`${list}, ${cards} cards, script memory`, MB(cost.memory))
  }

step('Opening and leaving a page fifty times (one minute)')
line('memory kept', MB(await memoryKept(browser, url)), '1 MB')

await browser.close()
await rm(temporary, { recursive: true })
process.exit(0)
