import type { User } from '../store'

export function seedUsers(): User[] {
  return [{ id: 1, mobile: '13800000001', nickname: '苏小满', avatar: '/img/avatar/1.svg' }]
}
