import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { paintings } from './drawn'
import { grounds } from './grounds'
import { prints } from './patterns'
import { draw } from '.'
import { posters } from './posters'
import { extras } from './scene'
import { homePlaces } from './settings'
import { isMaterial } from './shades'
import { things } from './things'

test('every word of a scene has only one meaning', () => {
  const words = [things, prints, homePlaces, paintings, grounds]
    .flatMap((named) => Object.keys(named))
    .concat(extras)
  expect(words.filter((word, index) => isMaterial(word) || words.indexOf(word) !== index)).toEqual([])
})

test.each([
  ['too many things', `goods/${'teapot.'.repeat(400)}mist.svg`],
  ['characters that SVG does not allow', 'words/\u0001/teapot.mist.svg'],
])('draws no picture with %s', (_what, address) => {
  expect(draw(address)).toBeNull()
})

test('posters contain only pictures that exist', () => {
  const parts = Object.keys(posters).flatMap((name) =>
    Array.from(draw(`poster/${name}.svg`)!.matchAll(/href="\/img\/([^"]+)"/g), ([, address]) => address!),
  )
  expect(parts.length).toBeGreaterThan(10)
  expect(parts.filter((address) => !draw(address))).toEqual([])
})

test('pages refer only to pictures that exist, also those for shared links', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  const pages = files.filter((file) => /^(pages|topic|b2b|components).*(?<!\.test)\.(vue|ts)$/.test(file))
  const named = pages.flatMap((file) =>
    Array.from(
      readFileSync(`src/${file}`, 'utf8').matchAll(/\/img\/([^'"`$?\s]+\.\w+)['"`?]/g),
      ([, address]) => address!,
    ),
  )
  expect(named.length).toBeGreaterThan(10)
  expect(named.filter((address) => !draw(address))).toEqual([])
})
