import { splitAmount } from '../../src/domain/money'
import { piecesOf } from '../../src/domain/order/pieces'
import { store } from '../store'
import { countClaimedPieces, partOf } from './claims'
import { lineAmount, paidFor } from './orders'
import type { Claim, Order, OrderLine, PaidShare } from './records'

/** The goods that a shop sends in an exchange. */

/** Lines for the order of the replacement. Their price is what was paid for the returned pieces. */
export function replacementLines(claim: Claim) {
  const { order, part } = partOf(claim)
  return part.lines
    .map((line) => ({ line, nums: countClaimedPieces(claim.items, line) }))
    .filter(({ nums }) => nums)
    .map(({ line, nums }) => ({
      ...line,
      ...skuFields(line, claim.wantedSkus?.[line.id] ?? line.skuId),
      ...discountsOf(order, line, nums, claim.shares[line.id]!),
      nums,
      claimed: 0,
      cartLine: undefined,
    }))
}

function skuFields({ skuId: returnedSkuId }: OrderLine, skuId: number) {
  const takes: OrderLine['takes'] = [{ from: 'stock', id: skuId, units: 1 }]
  if (skuId === returnedSkuId) return { takes }
  const { image, specs } = store.skus.get(skuId)!
  return { takes, skuId, returnedSkuId, image, spec: specs.join(' ') }
}

export function isReplacementInStock(claim: Claim) {
  const lines = replacementLines(claim)
  const piecesOfSku = (skuId: number) => piecesOf(lines.filter((line) => line.skuId === skuId))
  return lines.every(({ skuId }) => store.skus.get(skuId)!.stock >= piecesOfSku(skuId))
}

/** Divides what the buyer has saved on some pieces of a line between the shop, the platform and the red packet. */
function discountsOf(order: Order, line: OrderLine, nums: number, { paid, redPacket }: PaidShare) {
  const savedByCoupons = line.price * nums - paid - redPacket
  // A deposit can take off more than was paid for it. The shop grants that, too.
  const fromShop = lineAmount(line) + line.shopOff - paidFor(order, line, line.nums)
  const platformOff = splitAmount(savedByCoupons, [fromShop, line.platformOff])[1]!
  return { shopOff: savedByCoupons - platformOff, platformOff, redPacketOff: redPacket }
}
