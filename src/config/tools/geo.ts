export { getDistance, isIn } from '@/domain/geo'
