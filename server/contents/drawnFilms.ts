import { createHash } from 'node:crypto'
import type { FastifyInstance } from 'fastify'
import type { DrawnFilm } from '../../src/contract/video'
import { sum } from '../../src/domain/money'
import { filmPicture } from './pictures'
import { isShow, showFilm } from '../live/shows'
import { addOrigins, originOf } from '../network'
import { isDark } from '../pictures/grounds'
import { sceneOf } from '../pictures/scene'
import { films, type Film, type FilmName } from '../seed/films'
import { shows, type ShowName } from '../seed/rooms'
import { createMusic } from './music'

/**
 * Films that are drawn while they play. The address of a film returns its music, which every player can play and seek;
 * a JSON file beside it lists the pictures with their times.
 */

type Name = FilmName | ShowName

const isFilm = (name: string): name is Name => Object.hasOwn(films, name) || isShow(name)
const filmOf = (name: Name): Film => (isShow(name) ? showFilm(name) : films[name])

/** Paintings that are light in their upper part, where the text is. */
const LIGHT_PAINTINGS = ['moon-gate', 'tea-hills', 'room-rain']

function isLight(name: string) {
  const scene = sceneOf(name)
  if (scene?.painting) return LIGHT_PAINTINGS.includes(scene.painting)
  return scene !== null && !isDark(scene.ground)
}

export function drawnFilm(name: Name): DrawnFilm {
  const { shots } = filmOf(name)
  let at = 0
  return {
    shots: shots.map(({ seconds, scene, ...shot }) => {
      const from = at
      at += seconds
      return { ...shot, from, until: at, picture: filmPicture(scene), isLight: isLight(scene) }
    }),
  }
}

/** Music that was created since the server started. With the tag, browsers check whether their copy is still valid. */
const sounds = new Map<Name, { sound: Buffer; tag: string }>()

function soundOf(name: Name) {
  const known = sounds.get(name)
  if (known) return known
  const { mood, shots } = filmOf(name)
  const seconds = sum(shots.map((shot) => shot.seconds))
  const sound = createMusic(mood, seconds, Object.keys({ ...films, ...shows }).indexOf(name) + 1)
  const made = { sound, tag: `"${createHash('sha256').update(sound).digest('base64url')}"` }
  sounds.set(name, made)
  return made
}

export function filmRoutes(server: FastifyInstance) {
  server.get('/films/:file', (request, reply) => {
    const [name = '', kind] = (request.params as { file: string }).file.split('.')
    if (!isFilm(name)) return reply.callNotFound()
    // The list contains the origin that the client has named, so proxies must not keep it for others.
    reply.headers({ 'Cache-Control': 'private, max-age=3600', 'Access-Control-Allow-Origin': '*' })
    if (kind === 'json')
      return reply.type('application/json').send(addOrigins(drawnFilm(name), originOf(request)))
    if (kind !== 'wav') return reply.callNotFound()

    const { sound, tag } = soundOf(name)
    reply.type('audio/wav').headers({ 'Accept-Ranges': 'bytes', ETag: tag })
    if (request.headers['if-none-match'] === tag) return reply.code(304).send()
    // Players that seek request only a part.
    const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
    if (!first) return reply.send(sound)
    const from = Number(first)
    const to = Math.min(last ? Number(last) : Infinity, sound.length - 1)
    if (from > to) return reply.code(416).header('Content-Range', `bytes */${sound.length}`).send()
    return reply
      .code(206)
      .header('Content-Range', `bytes ${from}-${to}/${sound.length}`)
      .send(sound.subarray(from, to + 1))
  })
}
