import { EventEmitter } from 'node:events'
import { appendFileSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import type { WebSocket } from 'ws'
import { boxes, findBox, fileBox, type Box } from './boxes'
import { LiveStream } from './liveStream'
import { tracksOf } from './fragments'
import { Recording } from './recording'

/** One and a half seconds, recorded by a browser. */
const TAKE = readFileSync(new URL('take.mp4', import.meta.url))

class FakePhone extends EventEmitter {
  readonly received: (Buffer | string)[] = []
  bufferedAmount = 0
  isClosed = false
  send(data: Buffer | string) {
    this.received.push(data)
  }
  close() {
    if (this.isClosed) return
    this.isClosed = true
    this.emit('close')
  }
  terminate = this.close
  sendMessage(word: object) {
    this.emit('message', Buffer.from(JSON.stringify(word)), false)
  }
  sendFilm(piece: Buffer) {
    this.emit('message', piece, true)
  }
}
const socket = (phone: FakePhone) => phone as unknown as WebSocket

function startLive() {
  const path = join(mkdtempSync(join(tmpdir(), 'film-')), 'film.mp4')
  const states: string[] = []
  const broadcast = new LiveStream(path, { onStateChange: (state) => states.push(state) })
  const anchor = () => {
    const phone = new FakePhone()
    broadcast.receive(socket(phone))
    return phone
  }
  return { path, states, broadcast, anchor }
}

function sendInPieces(phone: FakePhone, film: Buffer, size = 700) {
  for (let at = 0; at < film.length; at += size) phone.sendFilm(film.subarray(at, at + size))
}

/** The same film with the numbers of its tracks swapped, as another recorder may have them. */
function swapTracks() {
  const film = Buffer.from(TAKE)
  const ids = Object.values(tracksOf(film)).map(({ id }) => id)
  const other = (id: number) => ids[1 - ids.indexOf(id)]!
  const moov = findBox(film, fileBox(film), 'moov')
  for (const trak of boxes(film, moov.at + 8, moov.end)) {
    if (trak.type !== 'trak') continue
    const at = findBox(film, trak, 'tkhd').at + (film[findBox(film, trak, 'tkhd').at + 8] ? 28 : 20)
    film.writeUInt32BE(other(film.readUInt32BE(at)), at)
  }
  for (const moof of boxes(film)) {
    if (moof.type !== 'moof') continue
    for (const traf of boxes(film, moof.at + 8, moof.end)) {
      if (traf.type !== 'traf') continue
      const at = findBox(film, traf, 'tfhd').at + 12
      film.writeUInt32BE(other(film.readUInt32BE(at)), at)
    }
  }
  return film
}

test('viewers get the whole film in fragments, and it continues after a lost connection', () => {
  const { broadcast, anchor, states } = startLive()
  const viewer = new FakePhone()
  broadcast.watch(socket(viewer))
  const first = anchor()
  first.sendMessage({ take: 'one', mime: 'video/mp4' })
  sendInPieces(first, TAKE.subarray(0, 5000))
  first.close()
  const again = anchor()
  again.sendMessage({ take: 'one', mime: 'video/mp4' })
  expect(again.received).toEqual(['5000'])
  sendInPieces(again, TAKE.subarray(5000))

  const film = viewer.received.filter((part) => typeof part !== 'string')
  expect(film.every((part) => ['moov', 'mdat'].includes([...boxes(part as Buffer)].at(-1)!.type))).toBe(true)
  const late = new FakePhone()
  broadcast.watch(socket(late))
  expect(late.received.slice(1)).toEqual([film[0], ...film.slice(-2)])
  expect(states).toEqual(['live', 'lost', 'live'])
})

test('there is no timeout for the first film, but a live stream ends when its anchor does not come back', () => {
  vi.useFakeTimers()
  const { broadcast, anchor, states } = startLive()
  const begin = () => {
    const phone = anchor()
    phone.sendMessage({ take: 'one', mime: 'video/mp4' })
    return phone
  }
  begin()
  vi.advanceTimersByTime(300_000)
  expect(states).toEqual([])
  sendInPieces(begin(), TAKE)
  vi.advanceTimersByTime(70_000)
  expect(states).toEqual(['live', 'lost'])
  const again = begin()
  // An abandoned connection that still opens.
  broadcast.receive(socket(new FakePhone()))
  expect([again.isClosed, broadcast.state]).toEqual([false, 'live'])
  vi.advanceTimersByTime(110_000)
  expect(states).toEqual(['live', 'lost', 'live', 'lost', 'ended'])
  vi.useRealTimers()
})

/** Length in seconds, according to the finished file. */
function lengthOf(path: string) {
  const film = readFileSync(path)
  const [brand, , data, moov, ...more] = [...boxes(film)]
  expect([brand!.type, data!.type, moov!.type, more.length]).toEqual(['ftyp', 'mdat', 'moov', 0])
  const mvhd = findBox(film, moov!, 'mvhd')
  const isLong = film[mvhd.at + 8] === 1
  const ticks = isLong ? Number(film.readBigUInt64BE(mvhd.at + 32)) : film.readUInt32BE(mvhd.at + 24)
  return ticks / film.readUInt32BE(mvhd.at + (isLong ? 28 : 20))
}

test('joins two takes to one film with one timeline, and saves it as an ordinary file', () => {
  const { path, broadcast, anchor } = startLive()
  for (const [name, film] of Object.entries({ one: TAKE, two: swapTracks() })) {
    const phone = anchor()
    phone.sendMessage({ take: name, mime: 'video/mp4' })
    sendInPieces(phone, film)
  }
  const seconds = broadcast.seconds
  expect(seconds).toBeGreaterThan(2.8)
  broadcast.finish()

  expect(lengthOf(path)).toBeCloseTo(seconds, 1)
})

test('completes a film that was cut off in the middle of a fragment', () => {
  const { path, broadcast, anchor } = startLive()
  const phone = anchor()
  phone.sendMessage({ take: 'one', mime: 'video/mp4' })
  sendInPieces(phone, TAKE)
  appendFileSync(path, TAKE.subarray(-5000))
  Recording.recover(path)
  expect(lengthOf(path)).toBeCloseTo(broadcast.seconds, 1)
})

test('refuses to recover a film without pictures, and leaves a complete one as it is', () => {
  const { path, broadcast, anchor } = startLive()
  const { end } = findBox(TAKE, fileBox(TAKE), 'moov')
  writeFileSync(path, Buffer.concat([TAKE.subarray(0, end), Buffer.alloc(16)]))
  expect(() => Recording.recover(path)).toThrow('nothing was filmed')

  const phone = anchor()
  phone.sendMessage({ take: 'one', mime: 'video/mp4' })
  sendInPieces(phone, TAKE)
  broadcast.finish()
  const film = readFileSync(path)
  Recording.recover(path)
  expect(readFileSync(path).equals(film)).toBe(true)
})

function changeTake(change: (film: Buffer, moov: Box, moof: Box) => void) {
  const film = Buffer.from(TAKE)
  const [moov, moof] = ['moov', 'moof'].map((name) => [...boxes(film)].find(({ type }) => type === name)!)
  change(film, moov!, moof!)
  return film
}

test('ends a film without a table of contents, and refuses a fragment with too many samples', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const { broadcast, anchor, states } = startLive()
  const phone = anchor()
  phone.sendMessage({ take: 'one', mime: 'video/mp4' })
  sendInPieces(
    phone,
    changeTake((film, moov) => film.write('free', findBox(film, moov, 'mvhd').at + 4, 'latin1')),
  )
  phone.sendMessage({ end: true })
  expect(states).toEqual(['live', 'ended'])
  expect(broadcast.seconds).toBeGreaterThan(1.4)

  const other = startLive().anchor()
  other.sendMessage({ take: 'one', mime: 'video/mp4' })
  sendInPieces(
    other,
    changeTake((film, _moov, moof) => {
      // Two tracks that have too many samples together.
      for (const traf of boxes(film, moof.at + 8, moof.end)) {
        if (traf.type !== 'traf') continue
        const run = findBox(film, traf, 'trun')
        // The run has neither lengths nor sizes, only the number of samples.
        film.writeUInt32BE(0, run.at + 8)
        film.writeUInt32BE(10_001, run.at + 12)
      }
    }),
  )
  expect(other.isClosed).toBe(true)
})

test.each([
  ['\0\0\0\x10moovnonsense'],
  // Every further piece would make the server read all of them again.
  ['\0\0\0\x08free'.repeat(100)],
])('data that are no film close only the connection that sent them', (nonsense) => {
  const { broadcast, anchor } = startLive()
  const broken = anchor()
  broken.sendMessage({ take: 'one', mime: 'video/mp4' })
  broken.sendFilm(Buffer.from(nonsense))
  expect(broken.isClosed).toBe(true)
  const phone = anchor()
  phone.sendMessage({ take: 'two', mime: 'video/mp4' })
  sendInPieces(phone, TAKE)
  expect(broadcast.state).toBe('live')
  expect(broadcast.seconds).toBeGreaterThan(1.4)
})
