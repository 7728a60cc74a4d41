import { simulateService } from './ui'
import { deviceValue } from './storage'

export type OauthProvider = 'weixin' | 'apple'

/**
 * The user's data from a login service, with what the server needs to verify them there. WeChat sends the fields up to
 * `city`; Apple sends `openId` and the last two.
 */
export interface OauthUser {
  openId: string

  code?: string
  unionId?: string
  nickName?: string
  avatarUrl?: string
  gender?: number
  country?: string
  province?: string
  city?: string

  identityToken?: string
  fullName?: { familyName: string; givenName: string }
}

const names = { weixin: '微信登录', apple: '通过 Apple 登录' }

/** Resolves to null if the user has not signed in there. In a browser, the user chooses the result. */
export async function oauthLogin(provider: OauthProvider): Promise<OauthUser | null> {
  const id = await simulateService(names[provider], '澜禾汇 申请使用你的账号信息', {
    用本机账号登录: () => deviceValue(`oauth.${provider}`, newId),
    用一个新账号登录: newId,
  })
  return id && simulatedUser(provider, id())
}

function newId() {
  return `local-${Date.now().toString(36)}`
}

function simulatedUser(provider: OauthProvider, openId: string): OauthUser {
  if (provider === 'apple')
    return { openId, identityToken: `${openId}.token`, fullName: { familyName: '沈', givenName: '知微' } }
  return {
    openId,
    code: `${openId}.token`,
    unionId: `${openId}.union`,
    nickName: '听雨',
    avatarUrl: '',
    gender: 2,
    country: '中国',
    province: '浙江',
    city: '杭州',
  }
}

/** The phone number from WeChat, encrypted for the server. */
export interface EncryptedPhone {
  iv: string
  encryptedData: string
}

/** Resolves to null if the user does not share the number. */
export function weixinPhone(): Promise<EncryptedPhone | null> {
  const number = deviceValue('number', () => `199${String(Date.now()).slice(-8)}`)
  const encrypted = { iv: newId(), encryptedData: btoa(number) }
  return simulateService('微信手机号', `澜禾汇 申请使用你的手机号 ${number}`, { 允许: encrypted })
}
