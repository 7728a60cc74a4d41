/**
 * Endpoints of the build. Without settings the app talks to the backend that served it; the H5 site then stands
 * on the next port, so that hosted pages have an origin of their own.
 */
const env = import.meta.env ?? {}
const here = globalThis.location ?? new URL('http://127.0.0.1:5173')

function beside(step: number) {
  const url = new URL(here.origin)
  url.port = String(Number(url.port || (url.protocol === 'https:' ? 443 : 80)) + step)
  return url.origin
}

export interface Endpoints {
  /** Ends in "/api". */
  apiUrl: string
  h5Api: string
  mapApi: string
  imgUrl: string
  /** Where pictures of stories are put: {bucket} and {host} are told by the server. */
  storeUrl: string
  serviceSocketPath: string
  liveSocketPath: string
}

const ownLiveSocket = `${here.origin.replace('http', 'ws')}/ws/live`

const live: Endpoints = {
  apiUrl: env.VITE_API_URL || `${here.origin}/api`,
  h5Api: env.VITE_H5_URL || beside(1),
  mapApi: env.VITE_MAP_URL || env.VITE_H5_URL || beside(1),
  imgUrl: env.VITE_IMAGE_URL || here.origin,
  storeUrl:
    env.VITE_STORE_URL || (env.VITE_API_URL ? 'https://{bucket}.{host}' : `${here.origin}/store/{bucket}`),
  serviceSocketPath: env.VITE_SERVICE_SOCKET_URL || `${here.origin.replace('http', 'ws')}/ws/service`,
  liveSocketPath: env.VITE_LIVE_SOCKET_URL || ownLiveSocket,
}

/** A build whose API is plain HTTP is a test build: its H5 site and sockets are the test ones. */
const test: Partial<Endpoints> = {
  h5Api: env.VITE_TEST_H5_URL || live.h5Api,
  serviceSocketPath: env.VITE_TEST_SERVICE_SOCKET_URL || live.serviceSocketPath,
  liveSocketPath: env.VITE_TEST_LIVE_SOCKET_URL || live.liveSocketPath,
}

export const endpoints: Endpoints = live.apiUrl.includes('https') ? live : { ...live, ...test }

export const { apiUrl, h5Api, mapApi, imgUrl, serviceSocketPath, liveSocketPath } = endpoints
/** What is shared without a picture of its own shows this one. */
export const SHOP_LOGO = `${imgUrl}/static/shareImg/logo.png`
/** The API host itself, prefix of update packages with a relative address. */
export const wegtApi = apiUrl.slice(0, -'/api'.length)

/** Our own backend serves the app too, and wants to know who speaks. Others may pass on to the room whatever they get. */
export const isOwnLiveSocket = liveSocketPath === ownLiveSocket

/** Where a test build hears push messages; those of the live app come over the phone's own service. */
export const pushSocketPath = apiUrl.includes('https') ? '' : `${wegtApi.replace('http', 'ws')}/ws/push`

/** Origins whose pages may use the app through the bridge and are given the login. */
export const ownH5Origins = [...new Set([h5Api, mapApi].map((address) => new URL(address).origin))]

export const appId = env.VITE_APP_ID || 'lanhehui'
export const appVersion = env.VITE_APP_VERSION || '3.31.6'
export const appVersionCode = 2026030311
/** Where customers ring the shop. */
export const hotline = env.VITE_HOTLINE || '400-820-1010'
/** Where users write to who object to a decision about them. */
export const serviceMail = env.VITE_SERVICE_MAIL || 'service@lanhehui.example'
/** The chat page of the outside service that answers for some shops. */
export const webChatUrl = env.VITE_WEB_CHAT_URL || `${h5Api}/wapchat.html`
/** What the push service does with its users' data. */
export const pushPolicyUrl = env.VITE_PUSH_POLICY_URL || `${h5Api}/push/privacy`
/** The older chat has a server of its own. */
export const olderChatPath = env.VITE_OLDER_CHAT_URL || `${here.origin.replace('http', 'ws')}/ws/chat`
/** Distribution channel of this package. */
export const channelKey = env.VITE_CHANNEL || 'common'
/** A build without live rooms: nothing leads to them. */
export const isLiveClosed = env.VITE_LIVE_CLOSED === 'true'
