import { expect, test } from 'vitest'
import { imgUrl } from '../settings'
import { jumpHttp, shareImg } from './picture'

test('completes and scales the addresses of pictures', () => {
  expect(jumpHttp('/a.png', 360)).toBe(`${imgUrl}/a.png?x-oss-process=image/resize,w_360`)
  expect(jumpHttp('HTTPS://host/a.png')).toBe('HTTPS://host/a.png')
  const small = 'https://host/a.png?x-oss-process=image/resize,w_150'
  expect(jumpHttp(small, 360)).toBe(small)
  expect(jumpHttp('')).toBe('')
  expect(shareImg(small)).toBe('https://host/a.png?x-oss-process=image/resize,w_500/crop,x_0,y_0,w_500,h_400')
})
