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
  ]
}
