import { randomBytes, randomInt, scryptSync, timingSafeEqual } from 'node:crypto'
import {
  containsLowerCaseLetter,
  containsNumber,
  containsSpecialCharacters,
  containsUpperCase,
} from '../../src/domain/text'
import { giveCoupon } from '../buying/coupons'
import { text } from '../buying/input'
import { moveRedPacket } from '../buying/orders'
import { refuse, Reply, type Handlers } from '../call'
import { seal } from '../pictures/addresses'
import { welcomeCoupons } from '../seed/coupons'
import { policies } from '../seed/policies'
import { store, type Identity, type User } from '../store'
import { uploadedPicture } from '../uploads'

const CODE_HOLDS = 5 * 60
const WELCOME_RED_PACKET = 880

/** The part before "_" is all that the service socket is told. */
const newToken = () => `${randomBytes(16).toString('hex')}_${randomBytes(8).toString('hex')}`

function signIn(user: User) {
  const token = newToken()
  store.sessions.set(token, user.id)
  return token
}

function checkMobile(value: unknown) {
  const mobile = text(value)
  return /^1\d{10}$/.test(mobile) ? mobile : refuse('手机号码有误，请重填')
}

/** A code is good for one use. */
function checkCode(mobile: string, code: unknown, now: number) {
  const sent = store.smsCodes.get(mobile)
  if (!sent || sent.until < now || sent.code !== String(code)) refuse('验证码错误或已过期')
  store.smsCodes.delete(mobile)
}

function register(mobile: string, now: number, known: { nickname?: string } = {}): User {
  const id = Math.max(...store.users.map((one) => one.id)) + 1
  const user: User = {
    id,
    mobile,
    nickname: text(known.nickname, 20) || `禾友${mobile.slice(-4)}`,
    avatar: seal('禾', 'mist'),
    sex: 3,
    birthday: '0000-00-00',
    password: '',
    inviteCode: randomBytes(3).toString('hex').toUpperCase(),
    isPush: true,
    points: 0,
    redPacket: 0,
    fans: 0,
    followed: 0,
    works: 0,
    worksLikes: 0,
  }
  store.users.push(user)
  for (const couponId of welcomeCoupons) giveCoupon(id, store.coupons.get(couponId)!, now)
  moveRedPacket(user, WELCOME_RED_PACKET, '新人红包', now)
  return user
}

/** Signs in the owner of a mobile number; a number without an account gets one. */
function enter(mobile: string, now: number, identity?: Identity) {
  const known = store.users.find((one) => one.mobile === mobile)
  const user = known ?? register(mobile, now, identity)
  if (identity) store.identities.set(identity.key, { ...identity, userId: user.id })
  return new Reply(signIn(user), { is_register: known ? 0 : 1 })
}

/** Who somebody is at a login service. His id is no secret: `proof` stands in for the service's own word. */
function identityOf(provider: string, openId: unknown, proof: unknown, nickname: string | undefined) {
  if (!text(openId) || proof !== `${text(openId)}.token`) refuse('登录授权失败')
  const key = `${provider}:${text(openId)}`
  const known = store.identities.get(key)
  if (known) return known
  const identity: Identity = { id: ++store.lastId, key, nickname }
  store.identities.set(key, identity)
  return identity
}

const ownerOf = ({ userId }: Identity) => store.users.find(({ id }) => id === userId)
const byId = (id: unknown) => [...store.identities.values()].find((one) => one.id === Number(id))

function hash(password: string, salt = randomBytes(12).toString('hex')) {
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`
}

function isPassword({ password }: User, given: string) {
  const [salt = ''] = password.split(':')
  return !!password && timingSafeEqual(Buffer.from(hash(given, salt)), Buffer.from(password))
}

function newPassword({ newpwd, repwd }: { newpwd: string; repwd: string }) {
  if (newpwd !== repwd) refuse('两次输入的密码不一致')
  const kinds = [containsUpperCase, containsLowerCaseLetter, containsNumber, containsSpecialCharacters]
  const isStrong = kinds.filter((has) => has(newpwd)).length >= 3
  if (newpwd.length < 8 || newpwd.length > 20 || !isStrong) refuse('密码设置不符合要求，请重新输入')
  return hash(newpwd)
}

export const login: Handlers = {
  'user.sms': (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    if (fields.code === 'pass' && !store.users.some((one) => one.mobile === mobile))
      refuse('该手机号尚未注册')
    const code = String(randomInt(100000, 1000000))
    store.smsCodes.set(mobile, { code, until: call.now + CODE_HOLDS })
    console.info(`短信验证码 ${mobile}：${code}`)
    return null
  },

  'user.smslogin': (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    const identity = fields.user_wx_id ? (byId(fields.user_wx_id) ?? refuse('登录授权失败')) : undefined
    checkCode(mobile, fields.code, call.now)
    return enter(mobile, call.now, identity)
  },

  'user.login': (fields) => {
    const user = store.users.find((one) => one.mobile === checkMobile(fields.mobile))
    if (!user || !isPassword(user, String(fields.password))) refuse('手机号或密码错误')
    return new Reply(signIn(user!), { is_register: 0 })
  },

  'user.uniapplogin': ({ user, code }) => {
    const identity = identityOf('weixin', user?.openId, code, user?.nickName)
    const owner = ownerOf(identity)
    return owner ? { token: signIn(owner) } : { user_wx_id: identity.id }
  },

  // WeChat closes the number with a key of the session; here it is only encoded.
  'user.wxapplogin3': ({ user_wx_id, edata }, call) => {
    const identity = byId(user_wx_id) ?? refuse('登录授权失败')
    return enter(checkMobile(Buffer.from(text(edata), 'base64').toString()), call.now, identity)
  },

  'user.applelogin': ({ openId, identityToken, familyName, giveName }) => {
    const nickname = text(familyName) + text(giveName)
    const identity = identityOf('apple', openId, identityToken, nickname)
    const owner = ownerOf(identity)
    return owner ? { is_bind: 1, token: signIn(owner) } : { open_id: openId, third_id: String(identity.id) }
  },

  'user.applebind': (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    const identity = byId(fields.third_id)
    if (identity?.key !== `apple:${fields.open_id}`) refuse('授权请求失败')
    checkCode(mobile, fields.code, call.now)
    return enter(mobile, call.now, identity)
  },

  'user.editpwd': (fields, call) => {
    const user = call.member()
    if (user.password && !isPassword(user, String(fields.pwd))) refuse('原密码错误')
    user.password = newPassword(fields)
    return null
  },

  'user.forgetpwd': (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    const user = store.users.find((one) => one.mobile === mobile) ?? refuse('该手机号尚未注册')
    const password = newPassword(fields)
    checkCode(mobile, fields.code, call.now)
    user.password = password
    return null
  },

  'user.editinfo': (fields, call) => {
    const user = call.member()
    const { is_push, sex, birthday, nickname, avatar } = fields
    const isNew = avatar && !String(avatar).endsWith(user.avatar)
    const picture = isNew && (uploadedPicture(avatar) ?? refuse('请重新上传头像'))
    if (nickname !== undefined && !text(nickname)) refuse('请输入昵称')
    if (is_push !== undefined) user.isPush = Number(is_push) === 1
    if (sex !== undefined) user.sex = Number(sex) === 1 ? 1 : Number(sex) === 2 ? 2 : 3
    if (birthday !== undefined) user.birthday = text(birthday, 10) || '0000-00-00'
    if (nickname !== undefined) user.nickname = text(nickname, 20)
    if (picture) user.avatar = picture
    return null
  },

  'user.logout': (_fields, call) => {
    call.member()
    store.sessions.delete(call.token)
    return null
  },

  'user.cancellation': (_fields, call) => {
    const { id } = call.member()
    store.users = store.users.filter((one) => one.id !== id)
    store.addresses = store.addresses.filter((one) => one.userId !== id)
    store.cartLines = store.cartLines.filter((one) => one.userId !== id)
    for (const [token, userId] of store.sessions) if (userId === id) store.sessions.delete(token)
    return null
  },

  'channel.index': () => ({ jump: '' }),

  'policy.detail': ({ id, tp }) => {
    const policy = policies.find((one) => (id ? one.id === Number(id) : one.tp === Number(tp)))
    return policy ?? refuse('内容不存在')
  },
}
