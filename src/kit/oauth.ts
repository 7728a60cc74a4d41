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

/** Null when the user refused or the service failed. */
export async function oauthLogin(_provider: OauthProvider): Promise<OauthUser | null> {
  return null
}
