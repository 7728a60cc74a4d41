import { expect, it } from 'vitest'
import { parseRoute, route } from './route'

it('returns every value of the query unchanged', () => {
  const query = { url: '{"url":"https://a.b/c?d=1&e=2#f"}', name: '茶 & 器=100%', empty: '' }
  expect(parseRoute(route('/pages/webview', query))).toEqual({ route: 'pages/webview', query })
})

it.each([
  ['../../pages/tab/tab?id=1', 'pages/shangpin/shangpin_details', 'pages/tab/tab'],
  ['./page/1212', 'topic/jump', 'topic/page/1212'],
  ['../../../topic/jump', 'pages/webview', 'topic/jump'],
  ['/topic/jump', 'pages/webview', 'topic/jump'],
])('resolves %s relative to %s', (text, base, found) => {
  expect(parseRoute(text, base).route).toBe(found)
})

it('removes half of a character from a value', () => {
  expect(route('/a', { name: '小🏺'.slice(0, 2) })).toBe(route('/a', { name: '小' }))
})

it('reads a link with a percent sign that is not encoded', () => {
  expect(parseRoute('/a?name=满100%减5').query).toEqual({ name: '满100%减5' })
})
