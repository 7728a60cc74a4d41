import { LOGIN_GONE } from '@/contract/codes'
import { readNumbers } from '@/contract/numbers'
import { parseJson } from '@/kit/http'
import { openReconnectingSocket, type ReconnectingSocket } from '@/kit/reconnectingSocket'
import { topPage } from '@/kit/stack'
import { onNetworkBack } from '@/kit/system'
import { modal } from '@/kit/ui'
import { storedToken } from './session'
import { events, type SocketRecord } from './events'
import { serviceSocketPath } from './settings'
import { shared } from './shared'

/** Who lets go of the connection has it back after so long, if he is still signed in. */
const BACK_AFTER = 10_000
const CHAT_PAGE = 'b2b/customer_service/customer_service_chat'

interface Surroundings {
  open: typeof openReconnectingSocket
  token(): string
  receive(record: SocketRecord): void
  /** The account has logged in elsewhere. */
  replaced(): void
  /** Nothing gets through for now, or does again. */
  cutOff(isCutOff: boolean): void
}

/**
 * The one connection to customer service. It belongs to a login: what waits to be sent under one account never
 * goes out under another.
 */
export function createServiceSocket({ open, token, receive, replaced, cutOff }: Surroundings) {
  let line: ReconnectingSocket | undefined
  /** Messages may have been missed since the last connection. */
  let hasGap = false
  /** The login that `line` and `waiting` belong to. */
  let login = ''
  /** A login that another device has taken over, or that has ended. It does not fight back by reconnecting. */
  let lostLogin = ''
  let waiting: string[] = []

  function connect() {
    const current = token()
    if (current !== login) {
      drop()
      waiting = []
      hasGap = false
      login = current
    }
    if (!login) return
    line ??= open(`${serviceSocketPath}?token=${encodeURIComponent(login.split('_')[0]!)}&role=consumer`, {
      open() {
        waiting.forEach((text) => line!.send(text))
        waiting = []
      },
      message: received,
      ready() {
        cutOff(false)
        if (hasGap) receive({ type: 'reconnection' })
        hasGap = false
      },
      lost(code) {
        hasGap = true
        cutOff(true)
        const hasEnded = code === LOGIN_GONE && login !== lostLogin
        if (hasEnded) lostLogin = login
        if (login === lostLogin) drop()
        // The user may have signed out meanwhile.
        else connect()
        // An open chat asks anew, and thereby leads to the login.
        if (hasEnded) receive({ type: 'reconnection' })
      },
    })
  }

  function received(text: string) {
    const record = parseJson(readNumbers(text)) as SocketRecord | null | undefined
    if (!record?.type || record.type === 'connect') return
    if (record.type !== 'err') return receive(record)
    if (record.msg !== 'relogin') return
    lostLogin = login
    replaced()
  }

  function drop() {
    line?.close()
    line = undefined
    cutOff(false)
  }

  return {
    connect,
    send(record: SocketRecord) {
      connect()
      const text = JSON.stringify(record)
      // Tapping again sends nothing twice.
      if (line && !line.send(text) && !waiting.includes(text)) waiting.push(text)
    },
    /** Lets go for now. As long as the login is stored, the connection comes back by itself. */
    close() {
      drop()
      setTimeout(connect, BACK_AFTER)
    },
  }
}

/** Brings a record to the page it concerns. An open chat passes on itself what the message centre shows of it. */
function deliver(record: SocketRecord) {
  const isInChat = topPage()?.route === CHAT_PAGE
  events.emit(isInChat ? 'msgReceiveChat' : 'msgReceiveList', record)
  if (!isInChat && record.type === 'chat') events.emit('kx-red-point', {})
}

const service = createServiceSocket({
  open: openReconnectingSocket,
  token: storedToken,
  receive: deliver,
  replaced: () => void modal({ title: '提示', content: '账号在别处登录！', showCancel: false }),
  cutOff: (isCutOff) => (shared.isServiceOffline = isCutOff),
})

/** Takes the pages' commands from now on, and connects when there is a login. */
export function startServiceSocket() {
  events.on('app', (command) => {
    if (command.type === 'sendMsg') service.send(command.data)
    else if (command.type === 'websocket') service.connect()
    else if (command.type === 'colseWs') service.close()
  })
  service.connect()
  // Also for a login that another device had taken over.
  onNetworkBack(service.connect)
}
