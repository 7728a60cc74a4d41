import { del, get, post, put } from './method'

/** Server switches, texts and limits that several pages read. */
export interface UserSetting {
  commission_open: number
  /** Addresses of the guide pictures, joined by commas. */
  guide_page: string
  [setting: string]: unknown
}

export interface UserInfo {
  id: number
  nickname: string
  avatar: string
  mobile: string
  [field: string]: unknown
}

/** The user: logins (SMS code, password, WeChat app login in three steps, WeChat official account, the kit's OAuth login, Apple), the account (record, profile, passwords, logout, deletion, inviter code, invite data, commission, share link, face verification, youth mode and screen time), addresses and region names, payment of created orders, collections and footprint, notices and the unread count, settings and push binding, points exchange and the share task, prizes, fans and followed users, article likes, order evaluations, search suggestions, after-payment settings, object-storage credentials, tracing and the ad log. */
export const user = {
  'user.getusership': get(),
  'user.saveusership': get(),
  'user.collectionlist': get(),
  'user.browsing': get(),
  'user.pintuanrecord': get(),
  'user.getallname': get(),
  'user.message': get(),
  'user.getmessagereadstatus': get(),
  'user.getsetting': get<object, UserSetting, { now: number }>(),
  'user.bindclient': get(),
  'user.gettrustlogin': get(),
  'user.prekeyword': get(),
  'user.commission': get(),
  'user.commission_detail': get(),
  'user.winnings': get(),
  'user.pointexchangelog': get(),
  'user.fans': get(),
  'user.concerned': get(),
  'user.sts': get(),
  'user.getafterpaymentsetting': get(),
  'user.invite_data': get(),
  'user.get_face_id': get(),
  'user.get_face_result': get(),
  'user.shareurl': get(),
  'user.red_point': get<object, { count: number }>(),
  'user.smslogin': post(),
  'user.login': post(),
  'user.sms': post(),
  'user.editship': post(),
  'user.pay': post(),
  'user.collection': post(),
  'user.uniapplogin': post(),
  'user.activationinvite': post(),
  'user.info': post<object, UserInfo>(),
  'user.like': post(),
  'user.orderevaluate': post(),
  'user.editpwd': post(),
  'user.addbrowsing': post(),
  'user.readmessage': post(),
  'user.wechatlogin': post(),
  'user.wxapplogin1': post(),
  'user.wxapplogin2': post(),
  'user.wxapplogin3': post(),
  'user.forgetpwd': post(),
  'user.set_winning_address': post(),
  'user.pointexchange': post(),
  'user.appshare': post(),
  'user.trace': post(),
  'user.applelogin': post(),
  'user.applebind': post(),
  'user.live_draw_exchange': post(),
  'user.live_draw_operate': post(),
  'user.adolescent_model': post(),
  'user.set_screen_time': post(),
  'user.screen_usage_time': post(),
  'user.app_ad_log': post(),
  'user.removeship': del(),
  'user.logout': del(),
  'user.batchuncollection': del(),
  'user.cancellation': del(),
  'user.delbrowsing': del(),
  'user.editinfo': put(),
}
