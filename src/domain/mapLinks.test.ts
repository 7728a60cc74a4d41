import { expect, it } from 'vitest'
import { mapLink } from './mapLinks'

it('encodes special characters in the name of a place', () => {
  const link = mapLink('高德地图', true, { latitude: '30.25', longitude: '120.16', name: '茶 & 器 #2' })
  const query = new URL(link).searchParams
  expect(query.get('poiname')).toBe('茶 & 器 #2')
  expect(query.get('lat')).toBe('30.25')
})
