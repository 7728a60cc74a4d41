import { expect, it } from 'vitest'
import { packageAddress, updateKind } from './version'

it.each([
  ['3.15.3', '3.15.10', 'patch'],
  ['3.15.3', '3.16', 'minor'],
  ['3.15.3', '4', 'major'],
  ['3.15', '3.15.1', 'patch'],
  ['3.15.3', '3.15.3', null],
  ['3.15.3', '3.14.9', null],
  ['4.0.0', '3.99.99', null],
])('the update from %s to %s is %s', (local, server, kind) => {
  expect(updateKind(local, server)).toBe(kind)
})

it.each([
  ['/wgt/3.31.7.zip', 'https://api.example.com/wgt/3.31.7.zip'],
  ['HTTPS://api.example.com/a.zip', 'https://api.example.com/a.zip'],
  ['http://api.example.com/a.zip', null],
  ['https://api.example.com.evil.net/a.zip', null],
  ['.evil.net/a.zip', null],
  ['@evil.net/a.zip', null],
])('resolves the address %s of an update package to %s', (url, address) => {
  expect(packageAddress(url, 'https://api.example.com')).toBe(address)
})
