import type { WebSocket } from 'ws'
import { LIVE_ENDED } from '../../src/contract/codes'
import { onFrame } from '../sockets/frames'
import { store } from '../store'
import { liveStreamOf } from './rooms'

const roomOf = (query: URLSearchParams) => store.liveRooms.get(Number(query.get('id')))

/** Receives the film of the anchor, who is the only one to know the key of the room. */
export function filmingSocket(socket: WebSocket, query: URLSearchParams) {
  const room = roomOf(query)
  const broadcast = room?.key === query.get('key') ? liveStreamOf(room) : undefined
  if (broadcast) broadcast.receive(socket)
  else socket.close(LIVE_ENDED)
}

export function watchingSocket(socket: WebSocket, query: URLSearchParams) {
  onFrame(socket, () => {})
  const room = roomOf(query)
  const broadcast = room && liveStreamOf(room)
  if (broadcast) broadcast.watch(socket)
  else {
    socket.send(JSON.stringify({ state: 'ended', mime: '' }))
    socket.close()
  }
}
