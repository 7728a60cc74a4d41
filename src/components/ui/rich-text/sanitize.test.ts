// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { sanitize } from './sanitize'

function clean(html: string) {
  const box = document.createElement('div')
  box.append(sanitize(html))
  return box.innerHTML
}

test.each([
  ['a script', '<p>茶<script>steal()</script></p>', '<p>茶</p>'],
  ['a handler', '<b onclick="steal()">茶</b>', '<b>茶</b>'],
  ['a link with a script', '<a href="javascript:steal()">茶</a>', '<a>茶</a>'],
  ['a frame', '<iframe src="https://x.test"></iframe>茶', '茶'],
  ['a form', '<form action="https://x.test"><input name="code"></form>茶', '茶'],
  [
    'a handler hidden in other markup',
    '<svg><style><img src=x onerror=steal()></style></svg>茶',
    '<img src="x" loading="lazy">茶',
  ],
  [
    'styles that cover the page',
    '<div style="position:fixed;top:0;color:red;background-image:url(https://x.test)">茶</div>',
    '<div style="color: red;">茶</div>',
  ],
  [
    'a negative margin that covers the text above',
    '<p style="margin-top:-600px;padding-bottom:9px">茶</p>',
    '<p style="padding-bottom: 9px;">茶</p>',
  ],
])('removes %s', (_, html, kept) => expect(clean(html)).toBe(kept))

test('keeps headings, tables and links, and loads pictures lazily', () => {
  const html = '<h2 id="a">壶</h2><table><tbody><tr><td colspan="2">天青</td></tr></tbody></table>'
  expect(clean(`${html}<a href="#a">回</a>`)).toBe(`${html}<a href="#a">回</a>`)
  expect(clean('<img src="/img/a.svg">')).toBe('<img src="/img/a.svg" loading="lazy">')
})
