import { askPhone } from './ui'
import { deviceValue } from './storage'

export type OauthProvider = 'weixin' | 'apple'

/** Who the login service says the user is. WeChat fills the first group, Apple the second. */
export interface OauthUser {
  openId: string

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

/** Null when the user refused or the service failed. A browser cannot ask the services, so its user chooses. */
export async function oauthLogin(provider: OauthProvider): Promise<OauthUser | null> {
  const id = await askPhone(names[provider], '澜禾汇 申请使用你的账号信息', {
    用本机账号登录: () => deviceValue(`oauth.${provider}`, newId),
    用一个新账号登录: newId,
  })
  return id && identity(provider, id())
}

function newId() {
  return `local-${Date.now().toString(36)}`
}

function identity(provider: OauthProvider, openId: string): OauthUser {
  if (provider === 'apple')
    return { openId, identityToken: `${openId}.token`, fullName: { familyName: '沈', givenName: '知微' } }
  return {
    openId,
    unionId: `${openId}.union`,
    nickName: '听雨',
    avatarUrl: '',
    gender: 2,
    country: '中国',
    province: '浙江',
    city: '杭州',
  }
}
