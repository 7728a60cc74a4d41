import { describe, expect, it } from 'vitest'
import { requestedAddress, delParams, isOwnPage, addAppParameters, unwrapAddress } from './h5Address'
import { h5Api } from './settings'

const wrapped = (url: string) => JSON.stringify({ url })

describe('the address a web-view page shows', () => {
  const article = 'https://a.example/x?b=1&c=%2F#part'

  it.each([
    ['JSON text', wrapped(article), article],
    ['JSON text that is still encoded', encodeURIComponent(wrapped(article)), article],
    ['a plain address', article, ''],
    ['a record without an address', '{}', ''],
    ['broken encoding', '%', ''],
  ])('is read from a url value: %s', (_name, text, address) => expect(unwrapAddress(text)).toBe(address))

  it('is the order list by default', () => {
    expect(requestedAddress({})).toBe(`${h5Api}/pages/order/my_order?type=0`)
  })

  it('is taken from a scanned link, whose values replace those of the page', () => {
    const link = `https://m.example/open?url=${encodeURIComponent(wrapped(article))}&a=1`
    expect(requestedAddress({ q: link, url: wrapped('https://b.example/') })).toBe(article)
    expect(requestedAddress({ q: encodeURIComponent(link) })).toBe(article)
  })

  it('is the restaurant page for the scanned code of a table, with all values encoded', () => {
    const query = { __p_name: 'fsh', s_id: '7', row_no: 'A&__platform=x', seat: '2' }
    expect(requestedAddress(query)).toBe(
      `${h5Api}/pages/food/shop_home?s_id=7&row_no=A%26__platform%3Dx&seat=2`,
    )
  })
})

it('trusts only the exact origins of our own H5 site', () => {
  const { host } = new URL(h5Api)
  expect(isOwnPage(`${h5Api}/pages/x?__force=h5`)).toBe(true)
  for (const address of [
    `https://other.example/?x=${h5Api}`,
    `${h5Api}.other.example/`,
    `http://${host}@other.example/`,
    'javascript:alert(1)',
    '',
  ])
    expect(isOwnPage(address), address).toBe(false)
})

it("removes the login from shared addresses, and replaces the app's parameters in others", () => {
  const address = `${h5Api}/p?__vomo_token=secret&id=5%20a&channel_id=9&__platform=app_ios#top`
  expect(delParams(address)).toBe(`${h5Api}/p?id=5%20a#top`)
  expect(addAppParameters(address, { __vomo_token: 'a&b', channel_id: '3' })).toBe(
    `${h5Api}/p?id=5%20a&__vomo_token=a%26b&channel_id=3#top`,
  )
  expect(addAppParameters(`${h5Api}/p`, { scene: '' })).toBe(`${h5Api}/p?scene=`)
})
