import { expect, test } from 'vitest'
import { paintings } from './drawn'
import { grounds } from './grounds'
import { prints } from './patterns'
import { extras } from './scene'
import { settings } from './settings'
import { isMaterial } from './shades'
import { things } from './things'

test('each word of a scene has one meaning', () => {
  const words = [things, prints, settings, paintings, grounds]
    .flatMap((named) => Object.keys(named))
    .concat(extras)
  expect(words.filter((word, at) => isMaterial(word) || words.indexOf(word) !== at)).toEqual([])
})
