import { expect, test } from 'vitest'
import { paintings } from './drawn'
import { grounds } from './grounds'
import { extras } from './scene'
import { settings } from './settings'
import { isMaterial } from './shades'
import { things } from './things'

test('each word of a scene has one meaning', () => {
  const words = [things, settings, paintings, grounds].flatMap((named) => Object.keys(named)).concat(extras)
  expect(words.filter((word, at) => isMaterial(word) || words.indexOf(word) !== at)).toEqual([])
})
