import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'
import { draw } from '../server/pictures'
import { chromiumPath } from './chromium'

/**
 * Records the films in `public/static/video` from pictures of the trial backend: `npx tsx build/films.ts`. Needs
 * Chromium and ffmpeg.
 */

interface Film {
  name: string
  width: number
  height: number
  seconds: number
  /** Pictures that are shown one after the other. In a film with a single one, only the light changes. */
  scenes: string[]
  light: 'lamp' | 'mist' | 'none'
}

const films: Film[] = [
  {
    name: 'teapot',
    width: 1080,
    height: 1080,
    seconds: 9,
    scenes: [
      'goods/teapot.celadon.cup.celadon.cup.celadon.mist.arch.750x750',
      'goods/teapot.celadon.cup-of-tea.celadon.teatable.750x750',
      'goods/cup-of-tea.celadon.cup.celadon.sill.750x750',
    ],
    light: 'none',
  },
  {
    name: 'night',
    width: 1124,
    height: 642,
    seconds: 4,
    scenes: ['words/夜里的小光/关掉大灯，留一盏/oil-lamp.night.glow.raised.750x428'],
    light: 'lamp',
  },
  {
    name: 'dusk',
    width: 1124,
    height: 918,
    seconds: 6,
    scenes: ['words/晚霞入袖/桑蚕丝渐染长巾/scarf.rouge.dusk.hills.750x612'],
    light: 'mist',
  },
]

const FRAMES = 25

/** Runs in the page. Prepares the film on a canvas and defines `frameAt`, which returns one frame. */
async function prepare({ width, height, seconds, scenes, light }: Film) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')!
  const pictures = await Promise.all(
    scenes.map(async (svg) => {
      const picture = new Image()
      picture.src = URL.createObjectURL(new Blob([svg], { type: 'image/svg+xml' }))
      await picture.decode()
      // Rendering the SVG again for every frame would be too slow.
      const still = Object.assign(document.createElement('canvas'), {
        width: width * 1.2,
        height: height * 1.2,
      })
      still.getContext('2d')!.drawImage(picture, 0, 0, still.width, still.height)
      return still
    }),
  )
  const each = seconds / pictures.length

  function frame(time: number) {
    pictures.forEach((picture, n) => {
      const age = time - n * each
      if (age < 0) return
      const zoom = pictures.length > 1 ? 1 + 0.05 * (age / each) : 1
      pen.globalAlpha = n ? Math.min(1, age / 0.7) : 1
      pen.drawImage(picture, (width * (1 - zoom)) / 2, (height * (1 - zoom)) / 2, width * zoom, height * zoom)
    })
    pen.globalAlpha = 1
    const turn = (time / seconds) * Math.PI * 2
    if (light === 'lamp') {
      const glow = pen.createRadialGradient(
        width * 0.78,
        height * 0.36,
        0,
        width * 0.78,
        height * 0.36,
        width * 0.3,
      )
      glow.addColorStop(
        0,
        `rgb(255 196 120 / ${0.22 + 0.08 * Math.sin(turn * 3) + 0.05 * Math.sin(turn * 7)})`,
      )
      glow.addColorStop(1, 'rgb(255 196 120 / 0)')
      pen.fillStyle = glow
      pen.fillRect(0, 0, width, height)
    }
    if (light === 'mist')
      for (const [x, y, size] of [
        [0.2, 0.62, 0.34],
        [0.7, 0.7, 0.4],
        [0.45, 0.52, 0.26],
      ] as const) {
        const centre = width * (x + 0.09 * Math.sin(turn + x * 9))
        const mist = pen.createRadialGradient(centre, height * y, 0, centre, height * y, width * size)
        mist.addColorStop(0, 'rgb(255 255 255 / .42)')
        mist.addColorStop(1, 'rgb(255 255 255 / 0)')
        pen.save()
        pen.translate(0, height * y * 0.75)
        pen.scale(1, 0.25)
        pen.fillStyle = mist
        pen.fillRect(0, 0, width, height * 2)
        pen.restore()
      }
  }

  Object.assign(globalThis, {
    frameAt(time: number) {
      frame(time)
      return canvas.toDataURL('image/jpeg', 0.96).split(',')[1]
    },
  })
}

const folder = fileURLToPath(new URL('../public/static/video', import.meta.url))
await mkdir(folder, { recursive: true })
const browser = await chromium.launch({ executablePath: chromiumPath() })
const page = await browser.newPage()
// The compiler wraps inner functions in a helper that does not exist in the page.
await page.addInitScript('globalThis.__name = (value) => value')
await page.goto('about:blank')
for (const film of films) {
  await page.evaluate(prepare, { ...film, scenes: film.scenes.map((scene) => draw(scene)!) })
  const form = '-c:v libx264 -preset slow -crf 23 -pix_fmt yuv420p -movflags +faststart -an'
  const coder = spawn(
    'ffmpeg',
    [
      ...`-v error -y -f image2pipe -framerate ${FRAMES} -i - ${form}`.split(' '),
      join(folder, `${film.name}.mp4`),
    ],
    { stdio: ['pipe', 'inherit', 'inherit'] },
  )
  for (let n = 0; n < film.seconds * FRAMES; n++) {
    const content = await page.evaluate<string>(`frameAt(${n / FRAMES})`)
    if (!coder.stdin.write(Buffer.from(content, 'base64'))) await once(coder.stdin, 'drain')
  }
  coder.stdin.end()
  await once(coder, 'close')
}
await browser.close()
