import { gzipSync } from 'node:zlib'
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import sharp from 'sharp'
import { h5OriginOf, originOf } from '../network'
import { codeCard } from './codes'
import { grounds } from './grounds'
import { iconSet } from './iconSet'
import { licence } from './licence'
import { poster } from './posters'
import { sceneOf } from './scene'
import { drawScenery } from './scenery'
import { drawThings, picture, drawStillLife, UPRIGHT } from './stillLife'
import { limitConcurrency } from './limitConcurrency'
import { voucher } from './voucher'
import { campaign, isSealForm, tabLogo, RED, seal, SERIF, tabSlot, ticket } from './words'

const lineIcon = iconSet('@iconify-json/tabler')
const inks: Record<string, string> = { ink: '#26221f', note: '#756e67', red: RED, white: '#fff' }

function lineDrawing(icon: string, ink: string) {
  const drawn = lineIcon(icon)
  if (!drawn || !Object.hasOwn(inks, ink)) return null
  return drawn.replaceAll('currentColor', inks[ink]!).replace(/stroke-width="2"/g, 'stroke-width="1.5"')
}

/** Functions that draw a picture from the parts of its address. They return null if there is none. */
const painters: Record<string, (...names: string[]) => string | null> = {
  goods(name = '') {
    const scene = sceneOf(name)
    return scene && drawStillLife(scene)
  },
  words(title = '', ...rest) {
    const scene = sceneOf(rest.at(-1) ?? '')
    return scene && campaign(scene, title, rest.length > 1 ? rest[0]! : '')
  },
  seal(name = '') {
    const [character = '', ground = '', form = 'plain'] = name.split('.')
    return Object.hasOwn(grounds, ground) && isSealForm(form)
      ? seal(character.slice(0, 2), ground, form)
      : null
  },
  scenery: drawScenery,
  /** A single thing with its shadow, as a part of posters. */
  thing(name = '') {
    const scene = sceneOf(name)
    return scene && picture(scene, drawThings(scene, UPRIGHT))
  },
  voucher: (worth = '', condition = '', last = '') => voucher(worth, condition, last),
  licence: (kind = '', holder = '') => licence(kind, holder),
  poster,
  icon(name = '') {
    const [icon = '', ink = ''] = name.split('.')
    const drawn = lineDrawing(icon, ink)
    return drawn && picture({ width: 24, height: 24 }, drawn)
  },
  slot(name = '') {
    const [label = '', icon = '', ink = ''] = name.split('.')
    const drawn = lineDrawing(icon, ink)
    return drawn && tabSlot(label, drawn, inks[ink]!)
  },
  ticket: (yuan = '') => (/^\d{1,3}$/.test(yuan) ? ticket(Number(yuan)) : null),
  mark: (name = '') => (name === 'he' || name === 'he.on' ? tabLogo(name === 'he.on') : null),
}

/**
 * Draws the picture at an address below /img/; null if there is none. `site` is the origin of the H5 site, for QR
 * codes.
 */
export function draw(address: string, site = '') {
  // SVG does not allow most of these characters.
  if (/[\0-\x1f\ufffe\uffff]/.test(address)) return null
  const [kind = '', ...names] = address.replace(/\.svg$/, '').split('/')
  if (kind === 'code') return codeCard(names.join('/'), site)
  return Object.hasOwn(painters, kind) ? painters[kind]!(...names) : null
}

interface Picture {
  content: Buffer
  headers: Record<string, string>
}

const MAX_WIDTH = 1500
const MAX_HEIGHT = 5000

/** Whether the server has a font for the texts in pictures. Without one, all characters look the same. */
const hasFont = Promise.all(
  ['茶', '器'].map((character) => {
    const text = `<text y="20" font-size="20" font-family="${SERIF}">${character}</text>`
    return sharp(Buffer.from(picture({ width: 24, height: 24 }, text)))
      .raw()
      .toBuffer()
  }),
).then(([one, other]) => !one!.equals(other!))

/** Simple drawings stay SVG, which is sharp at every size. QR codes have to be pixels for the scanner. */
const needsPixels = async (address: string) =>
  /^(goods|scenery|code)\//.test(address) || (/^(words|poster)\//.test(address) && hasFont)

/** Width that an address requests, as in "?x-oss-process=image/resize,w_360". */
function widthOf(url: string) {
  const width = Number(/(?:[,/]|%2[CF])w_(\d+)/i.exec(url)?.[1])
  return width > 0 ? Math.min(width, MAX_WIDTH) : null
}

/** Default width in pixels: 1.5 times the width in the address, or 900 without one; at most `MAX_WIDTH`. */
const defaultWidth = (address: string) =>
  Math.min(MAX_WIDTH, Math.round(Number(/\.(\d+)x\d+/.exec(address)?.[1] ?? 600) * 1.5))

/**
 * Embeds the pictures that an SVG refers to, as pixels: otherwise their soft shadows would be calculated for the whole
 * of a long poster.
 */
async function embedPictures(svg: string) {
  const parts = [...new Set(Array.from(svg.matchAll(/href="\/img\/([^"]+)"/g), ([, address]) => address!))]
  for (const address of parts) {
    const pixels = await sharp(Buffer.from(draw(address)!), { density: 144 })
      .png()
      .toBuffer()
    svg = svg.replaceAll(`/img/${address}`, `data:image/png;base64,${pixels.toString('base64')}`)
  }
  return svg
}

async function render(drawn: string, width: number | null): Promise<Picture> {
  const svg = await embedPictures(drawn)
  if (!width) {
    const headers = { 'Content-Type': 'image/svg+xml', 'Content-Encoding': 'gzip' }
    return { content: gzipSync(svg), headers }
  }
  // A phone scrolls pixels more smoothly than SVG.
  const content = await sharp(Buffer.from(svg))
    .resize({ width, height: MAX_HEIGHT, fit: 'inside' })
    .webp({ quality: 84, effort: 2 })
    .toBuffer()
  return { content, headers: { 'Content-Type': 'image/webp' } }
}

/** Leaves one of Node's four background threads free for reading files. */
const inTurn = limitConcurrency(3)
sharp.concurrency(1)

/** Pictures, the oldest first. Also contains those that are still being drawn. */
const cache = new Map<string, Promise<Picture | null>>()
const MAX_CACHED = 1000

async function pictureAt(address: string, requestedWidth: number | null, site: string, client: string) {
  const width = (await needsPixels(address)) ? (requestedWidth ?? defaultWidth(address)) : null
  const key = `${address} ${width}${address.startsWith('code/') ? site : ''}`
  const known = cache.get(key)
  if (known) return known
  const fresh = inTurn(client, async () => {
    const svg = draw(address, site)
    return svg === null ? null : render(svg, width)
  })
  if (cache.size >= MAX_CACHED) cache.delete(cache.keys().next().value!)
  cache.set(key, fresh)
  // Errors are not cached, because the next attempt may succeed. Addresses without a picture are not cached either,
  // because they could push out all pictures.
  const removeFromCache = () => cache.delete(key)
  fresh.then((picture) => picture ?? removeFromCache(), removeFromCache)
  return fresh
}

/** Serves the pictures, as SVG or as pixels. */
export function pictureRoutes(server: FastifyInstance) {
  // Reads the icon set in advance, because the first access takes a moment.
  server.addHook('onReady', async () => void lineIcon('home'))
  const send = async (request: FastifyRequest, reply: FastifyReply) => {
    const site = h5OriginOf(originOf(request))
    const { '*': address } = request.params as { '*': string }
    const picture = await pictureAt(address, widthOf(request.url), site, request.ip)
    if (!picture) return reply.code(404).type('text/plain').send('Not found')
    return reply
      .headers({
        ...picture.headers,
        'Access-Control-Allow-Origin': '*',
        // A QR code contains the host that the client has named, so proxies must not keep it for others.
        'Cache-Control': 'private, max-age=86400',
      })
      .send(picture.content)
  }
  server.get('/img/*', send)
  // The app adds `/api` to the paths of some pictures if they have no host.
  server.get('/api/img/*', send)
}
