import { seal, stillLife } from '../pictures/addresses'
import type { User } from '../records'
import { merchantIds } from './merchants'
import { SHOPS_ROOM } from './rooms'

const authors: [id: number, name: string, portrait: string, summary: string][] = [
  [31, '林见山', 'woman-with-bun.sand', '在龙泉烧窑的第九年。一年开十二窑，不赶，也不补。'],
  [32, '宋知远', 'man-with-glasses.mist', '周末带着相机去看园子。'],
  [33, '青禾染布', 'girl-with-braids.haze', '种蓝草，染布，晒布，穿布。'],
  [34, '老陈做茶', 'grandfather.linen', '武夷山，做了四十年茶。'],
  [35, '一一在家', 'woman-with-curls.dusk', '六十平的家，慢慢布置。'],
]

const followers: [id: number, name: string, portrait: string][] = [
  [41, '苏小满', 'woman-with-bun.mist'],
  [42, '陈青禾', 'man-with-glasses.sand'],
  [43, '阿栀', 'girl-with-braids.blush'],
  [44, '早起的豆', 'woman-with-curls.linen'],
  [45, '顾三两', 'grandfather.haze'],
  [46, '山里来信', 'woman-with-bun.dusk'],
  [47, '拾灯', 'man-with-glasses.dusk'],
  [48, '慢慢', 'girl-with-braids.mist'],
]

const seedPeople = (): User[] =>
  [...authors, ...followers].map(([id, nickname, portrait, summary = '']) => ({
    id,
    mobile: `138000000${id}`,
    nickname,
    avatar: stillLife(`${portrait}.200x200`),
    sex: 3,
    birthday: '0000-00-00',
    password: '',
    inviteCode: `HEMAK${id}`,
    isPush: false,
    points: 0,
    redPacket: 0,
    summary,
  }))

export function seedUsers(): User[] {
  return [
    {
      id: 1,
      mobile: '13800000001',
      nickname: '沈知微',
      avatar: seal('沈', 'mist'),
      sex: 2,
      birthday: '1994-09-21',
      password: '',
      inviteCode: 'HE8K2M',
      isPush: true,
      points: 2680,
      redPacket: 1520,
      clerkOf: [merchantIds.lanyuan],
      isVerified: true,
      liveRoomId: SHOPS_ROOM,
    },
    // A second user, to try what needs two people.
    {
      id: 2,
      mobile: '13800000002',
      nickname: '陆听禾',
      avatar: seal('陆', 'haze'),
      sex: 1,
      birthday: '1993-04-12',
      password: '',
      inviteCode: 'HE3T7Q',
      isPush: true,
      points: 120,
      redPacket: 0,
    },
    // Has gifts from and to the next user, and prizes.
    {
      id: 15,
      mobile: '13800000015',
      nickname: '江小满',
      avatar: seal('江', 'sand'),
      sex: 2,
      birthday: '1996-05-21',
      password: '',
      inviteCode: 'HE5X9M',
      isPush: true,
      points: 60,
      redPacket: 0,
    },
    {
      id: 16,
      mobile: '13800000016',
      nickname: '周砚秋',
      avatar: seal('周', 'dusk'),
      sex: 1,
      birthday: '1991-10-08',
      password: '',
      inviteCode: 'HE6Q4Z',
      isPush: true,
      points: 0,
      redPacket: 0,
    },
    // Invited by the first user, who earns commission on her purchases.
    {
      id: 17,
      mobile: '13800000017',
      nickname: '许棠',
      avatar: seal('许', 'plum'),
      sex: 2,
      birthday: '1998-03-02',
      password: '',
      inviteCode: 'HE7W2K',
      isPush: true,
      points: 0,
      redPacket: 0,
    },
    // An anchor with past live streams, orders and bills.
    {
      id: 18,
      mobile: '13800000018',
      nickname: '茗溪小筑',
      avatar: seal('茗', 'pine'),
      sex: 2,
      birthday: '1990-04-20',
      password: '',
      inviteCode: 'HE9C5A',
      isPush: true,
      points: 0,
      redPacket: 0,
      summary: '白天在茶山，晚上在直播间。',
      isVerified: true,
    },
    // Has subscription cards, some activated and some unused.
    {
      id: 20,
      mobile: '13800000020',
      nickname: '叶知秋',
      avatar: seal('叶', 'sand'),
      sex: 2,
      birthday: '1992-10-12',
      password: '',
      inviteCode: 'HE2D8Y',
      isPush: true,
      points: 0,
      redPacket: 0,
    },
    // A clerk of the shops that sell classes and tickets.
    {
      id: 21,
      mobile: '13800000021',
      nickname: '何青',
      avatar: seal('何', 'linen'),
      sex: 2,
      birthday: '1999-06-11',
      password: '',
      inviteCode: 'HE2V8C',
      isPush: true,
      points: 35,
      redPacket: 0,
      clerkOf: [merchantIds.jiaoshi, merchantIds.lanyuan],
    },
    // Has stayed in a hotel, and has booked another stay.
    {
      id: 22,
      mobile: '13800000022',
      nickname: '夏栖',
      avatar: seal('夏', 'mist'),
      sex: 2,
      birthday: '1994-07-23',
      password: '',
      inviteCode: 'HE4N7T',
      isPush: true,
      points: 0,
      redPacket: 0,
    },
    ...seedPeople(),
  ]
}
