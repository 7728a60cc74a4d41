import { randomBytes, randomUUID } from 'node:crypto'
import { MAX_NAME_LENGTH } from '../../src/domain/characters'
import { publicName } from '../../src/domain/text'
import { dateStrToTimestamp } from '../../src/domain/time'
import { addHeldCoupon } from '../buying/coupons'
import { readText } from '../buying/input'
import { changeRedPacket } from '../buying/redPackets'
import { refuse, Reply, type Handlers } from '../call'
import { seal } from '../pictures/addresses'
import { welcomeCoupons } from '../seed/coupons'
import { policies } from '../seed/policies'
import { findUser, store, type Identity, type User } from '../store'
import { uploadedPicture } from '../uploads'
import { closeAccount } from './accountClosure'
import { checkFormerNumber } from './formerNumbers'
import { notify } from './notify'
import { createInvitation } from './promotion'
import {
  checkLogin,
  checkPassword,
  resetPasswordAttempts,
  hashPassword,
  readNewPassword,
  sendCode,
  useCode,
} from './credentials'
import { endLogins, signIn } from './sessions'

const WELCOME_RED_PACKET = 880

function checkMobile(value: unknown) {
  const mobile = readText(value)
  return /^1\d{10}$/.test(mobile) ? mobile : refuse('手机号码有误，请重填')
}

const findUserByMobile = (mobile: string) => store.users.find((one) => one.mobile === mobile)

export function register(mobile: string, now: number, identity?: Identity, inviteCode?: unknown): User {
  const isBack = checkFormerNumber(mobile, now)
  const id = ++store.lastId
  const user: User = {
    id,
    mobile,
    nickname: publicName(identity?.nickname ?? '') || `禾友${mobile.slice(-4)}`,
    avatar: seal('禾', 'mist'),
    sex: 3,
    birthday: '0000-00-00',
    password: '',
    inviteCode: randomBytes(3).toString('hex').toUpperCase(),
    isPush: true,
    points: 0,
    redPacket: 0,
    createdAt: now,
    invitation: createInvitation(inviteCode, now),
    isBack,
  }
  store.users.push(user)
  if (isBack) return user
  for (const couponId of welcomeCoupons) addHeldCoupon(id, store.coupons.get(couponId)!, now)
  changeRedPacket(user, WELCOME_RED_PACKET, '新人红包', now)
  if (!user.invitation)
    notify(id, {
      code: 'invitation',
      title: '有朋友的邀请码吗？',
      content: '填写邀请码，您下单后朋友可以获得推广收益',
      at: now,
      jump: '/pages/login/invitation_code',
    })
  return user
}

function signInByMobile(mobile: string, now: number, identity?: Identity, inviteCode?: unknown) {
  const known = findUserByMobile(mobile)
  const user = known ?? register(mobile, now, identity, inviteCode)
  if (identity) identity.userId = user.id
  return new Reply(signIn(user, now), { is_register: known ? 0 : 1 })
}

/**
 * Finds or creates the identity of a user at a login service. The user's id at the service is no secret, so `proof`
 * simulates the confirmation by the service.
 */
function findIdentity(provider: string, openId: unknown, proof: unknown, name: unknown) {
  if (!readText(openId) || proof !== `${readText(openId)}.token`) refuse('登录授权失败')
  const key = `${provider}:${readText(openId)}`
  const known = store.identities.get(key)
  if (known) return known
  const identity: Identity = { id: randomUUID(), key, nickname: readText(name, MAX_NAME_LENGTH) }
  store.identities.set(key, identity)
  return identity
}

const ownerOf = ({ userId }: Identity) => findUser(userId)

/**
 * Finds the identity to which a mobile number is to be bound. Only the app that has signed in with this identity knows
 * its id. An identity with an account cannot be bound to another one, but it can be bound to the same one again if the
 * reply was lost.
 */
function findIdentityToBind(id: unknown, mobile: string) {
  const identity = [...store.identities.values()].find((one) => one.id === id) ?? refuse('登录授权失败')
  const owner = ownerOf(identity)
  if (owner && owner.mobile !== mobile) refuse('该账号已绑定其他手机号码，请返回后直接登录')
  return identity
}

/** Page that the app opens after a login with a mobile number, by the user's distribution channel. */
const firstPages: Record<number, string | undefined> = { 1: '/pages/shangpin/shangpin_details?id=1701' }

export const login: Handlers = {
  'user.sms': (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    sendCode(mobile, call)
  },

  'user.smslogin': (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    const identity = fields.user_wx_id ? findIdentityToBind(fields.user_wx_id, mobile) : undefined
    useCode(mobile, fields.code, call)
    return signInByMobile(mobile, call.now, identity, fields.invitecode)
  },

  'user.login': async (fields, call) => {
    const user = await checkLogin(checkMobile(fields.mobile), fields.password, call)
    return new Reply(signIn(user, call.now), { is_register: 0 })
  },

  'user.uniapplogin': ({ user, code }, call) => {
    const identity = findIdentity('weixin', user?.openId, code, user?.nickName)
    const owner = ownerOf(identity)
    return owner ? { token: signIn(owner, call.now) } : { user_wx_id: identity.id }
  },

  // WeChat encrypts the number with a key of the session; here it is only encoded.
  'user.wxapplogin3': ({ user_wx_id, edata, invitecode }, call) => {
    const mobile = checkMobile(Buffer.from(readText(edata), 'base64').toString())
    return signInByMobile(mobile, call.now, findIdentityToBind(user_wx_id, mobile), invitecode)
  },

  /** For pages that are opened in WeChat. They send a code instead of the user's id at WeChat. */
  'user.wechatlogin': ({ code, scope }, call) => {
    const openId = readText(code).replace(/\.token$/, '')
    if (Number(scope) === 2) return { openid: openId }
    const identity = findIdentity('weixin', openId, code, '')
    const owner = ownerOf(identity)
    return owner ? { token: signIn(owner, call.now) } : { user_wx_id: identity.id }
  },

  // Apple sends the user's real name, which others must not see as the nickname.
  'user.applelogin': ({ openId, identityToken }, call) => {
    const identity = findIdentity('apple', openId, identityToken, '')
    const owner = ownerOf(identity)
    return owner ? { is_bind: 1, token: signIn(owner, call.now) } : { open_id: openId, third_id: identity.id }
  },

  'user.applebind': (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    const identity = findIdentityToBind(fields.third_id, mobile)
    if (identity.key !== `apple:${readText(fields.open_id)}`) refuse('授权请求失败')
    useCode(mobile, fields.code, call)
    return signInByMobile(mobile, call.now, identity)
  },

  'user.editpwd': async (fields, call) => {
    const user = call.requireUser()
    const password = readNewPassword(fields)
    // The new password is already valid if the reply to the same request was lost.
    if (user.password) await checkPassword(user, [fields.pwd, password], call, '原密码错误')
    user.password = await hashPassword(password)
    endLogins(user.id, call.token)
  },

  'user.forgetpwd': async (fields, call) => {
    const mobile = checkMobile(fields.mobile)
    const password = readNewPassword(fields)
    useCode(mobile, fields.code, call)
    // Only a user who has the phone learns whether its number has an account.
    const user = findUserByMobile(mobile) ?? refuse('该手机号尚未注册')
    resetPasswordAttempts(user, call)
    user.password = await hashPassword(password)
    endLogins(user.id, call.token)
  },

  'user.editinfo': (fields, call) => {
    const user = call.requireUser()
    const { is_push, sex, birthday, nickname, avatar } = fields
    const isNew = avatar && !String(avatar).endsWith(user.avatar)
    const picture = isNew && (uploadedPicture(avatar) ?? refuse('请重新上传头像'))
    if (nickname !== undefined && !readText(nickname)) refuse('请输入昵称')
    if (birthday && !(dateStrToTimestamp(String(birthday)) <= call.now * 1000)) refuse('请选择出生日期')
    if (is_push !== undefined) user.isPush = Number(is_push) === 1
    if (sex !== undefined) user.sex = Number(sex) === 1 ? 1 : Number(sex) === 2 ? 2 : 3
    if (birthday !== undefined) user.birthday = readText(birthday, 10) || '0000-00-00'
    if (nickname !== undefined) user.nickname = publicName(readText(nickname, MAX_NAME_LENGTH))
    if (picture) user.avatar = picture
  },

  'user.logout': (_fields, call) => {
    call.requireUser()
    store.sessions.delete(call.token)
  },

  'user.cancellation': (_fields, call) => closeAccount(call.requireUser(), call.now),

  'channel.index': ({ id }) => ({ jump: firstPages[Number(id)] ?? '' }),

  'policy.detail': ({ id, tp }) => {
    const policy = policies.find((one) => (id ? one.id === Number(id) : one.tp === Number(tp)))
    return policy ?? refuse('内容不存在')
  },
}
