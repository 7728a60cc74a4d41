import type { WebSocket } from 'ws'
import { FILM_OVER } from '../../src/contract/codes'
import { onFrame } from '../sockets/frames'
import { store } from '../store'
import { broadcastOf } from './rooms'

const roomOf = (query: URLSearchParams) => store.liveRooms.get(Number(query.get('id')))

/** Receives the film of the anchor, who is the only one to know the key of the room. */
export function filmingSocket(socket: WebSocket, query: URLSearchParams) {
  const room = roomOf(query)
  const broadcast = room && !room.endedAt && room.key === query.get('key') ? broadcastOf(room) : undefined
  if (broadcast) broadcast.push(socket)
  else socket.close(FILM_OVER)
}

export function watchingSocket(socket: WebSocket, query: URLSearchParams) {
  onFrame(socket, () => {})
  const room = roomOf(query)
  const broadcast = room && broadcastOf(room)
  if (broadcast) broadcast.watch(socket)
  else {
    socket.send(JSON.stringify({ state: 'ended', mime: '' }))
    socket.close()
  }
}
