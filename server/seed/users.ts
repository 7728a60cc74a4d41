import { seal } from '../pictures/addresses'
import type { User } from '../records'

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
      fans: 352,
      followed: 48,
      works: 16,
      worksLikes: 1286,
      isClerk: true,
      isVerified: true,
      liveRoomId: 1,
    },
    // For what takes two.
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
      fans: 0,
      followed: 0,
      works: 0,
      worksLikes: 0,
    },
  ]
}
