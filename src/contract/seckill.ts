import { get } from './method'

/** Platform seckill events with their batches. */
export const seckill = {
  'seckill.product_list': get(),
}
