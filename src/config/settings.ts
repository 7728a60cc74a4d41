/**
 * Server addresses of the build. By default the app uses the server that it was loaded from. Pictures and sockets are
 * expected on the server of the API, and the H5 site on its next port, so that hosted pages have an origin of their own.
 */
const env = import.meta.env ?? {}
const appOrigin = globalThis.location?.origin ?? 'http://127.0.0.1:5173'
const server = new URL(env.VITE_API_URL || appOrigin, appOrigin)
const socketServer = server.origin.replace('http', 'ws')

function originAtNextPort() {
  const url = new URL(server.origin)
  url.port = String(Number(url.port || (url.protocol === 'https:' ? 443 : 80)) + 1)
  return url.origin
}

export interface Endpoints {
  /** Ends in "/api". */
  apiUrl: string
  h5Api: string
  mapApi: string
  imgUrl: string
  /** Upload address for pictures of image posts. The server provides the values of {bucket} and {host}. */
  storeUrl: string
  serviceSocketPath: string
  liveSocketPath: string
}

const liveEndpoints: Endpoints = {
  apiUrl: env.VITE_API_URL || `${appOrigin}/api`,
  h5Api: env.VITE_H5_URL || originAtNextPort(),
  mapApi: env.VITE_MAP_URL || env.VITE_H5_URL || originAtNextPort(),
  imgUrl: env.VITE_IMAGE_URL || server.origin,
  storeUrl:
    env.VITE_STORE_URL || (env.VITE_API_URL ? 'https://{bucket}.{host}' : `${appOrigin}/store/{bucket}`),
  serviceSocketPath: env.VITE_SERVICE_SOCKET_URL || `${socketServer}/ws/service`,
  liveSocketPath: env.VITE_LIVE_SOCKET_URL || `${socketServer}/ws/live`,
}

/** A build whose API address is not HTTPS is a test build, and uses these addresses. */
const testEndpoints: Partial<Endpoints> = {
  h5Api: env.VITE_TEST_H5_URL || liveEndpoints.h5Api,
  serviceSocketPath: env.VITE_TEST_SERVICE_SOCKET_URL || liveEndpoints.serviceSocketPath,
  liveSocketPath: env.VITE_TEST_LIVE_SOCKET_URL || liveEndpoints.liveSocketPath,
}

export const endpoints: Endpoints = liveEndpoints.apiUrl.includes('https')
  ? liveEndpoints
  : { ...liveEndpoints, ...testEndpoints }

export const { apiUrl, h5Api, mapApi, imgUrl, serviceSocketPath, liveSocketPath } = endpoints
export const SHOP_LOGO = `${imgUrl}/static/shareImg/logo.png`
/** API host, also the prefix of relative addresses of update packages. */
export const wegtApi = apiUrl.slice(0, -'/api'.length)

/**
 * Whether live rooms use the server that the app was loaded from. Only that server gets a digest of the login token:
 * others may forward it to the whole room.
 */
export const isOwnLiveSocket = liveSocketPath === `${appOrigin.replace('http', 'ws')}/ws/live`

/** Socket for push messages. Only test builds have one. */
export const pushSocketPath = apiUrl.includes('https') ? '' : `${wegtApi.replace('http', 'ws')}/ws/push`

/** Origins of the platform's own web pages, which may use the bridge and get the login token. */
export const ownH5Origins = [...new Set([h5Api, mapApi].map((address) => new URL(address).origin))]

export const appId = env.VITE_APP_ID || 'lanhehui'
export const appVersion = env.VITE_APP_VERSION || '3.31.6'
export const appVersionCode = 2026030311
export const hotline = env.VITE_HOTLINE || '400-820-1010'
/** Mail address of the platform's customer service, if it has one. */
export const serviceMail = env.VITE_SERVICE_MAIL || ''
/** Instruction to contact customer service, for the end of a sentence. */
export const serviceContact = serviceMail
  ? `邮件至澜禾汇平台服务邮箱：\n${serviceMail}`
  : `拨打澜禾汇客服热线：\n${hotline}`
/** Registration numbers of the app, shown at the end of the home page. */
export const policeFiling = env.VITE_POLICE_FILING || ''
export const icpFiling = env.VITE_ICP_FILING || ''
/** Chat page of an external service. */
export const webChatUrl = env.VITE_WEB_CHAT_URL || `${h5Api}/wapchat.html`
export const pushPolicyUrl = env.VITE_PUSH_POLICY_URL || `${h5Api}/push/privacy`
export const olderChatPath = env.VITE_OLDER_CHAT_URL || `${socketServer}/ws/chat`
/** Distribution channel of this package. */
export const channelKey = env.VITE_CHANNEL || 'common'
/** Whether this build hides live rooms on the discover tab. Links on other pages may still open them. */
export const isLiveClosed = env.VITE_LIVE_CLOSED === 'true'
