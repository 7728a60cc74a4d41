export { gaussBlur } from '@/domain/blur'
