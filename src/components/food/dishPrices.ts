import { api } from '@/config/api'
import { priceWith } from '@/domain/food/choice'
import type { FoodOrderLine } from '@/domain/food/order'
import { toYuan } from '@/domain/money'

/**
 * Fetches the current prices of the dishes; a dish that is not found keeps its price. Resolves to false if the request
 * failed.
 */
export async function fetchDishPrices(
  lines: readonly FoodOrderLine[],
  merchant_id: string,
): Promise<FoodOrderLine[] | false> {
  const withPrice = (line: FoodOrderLine, price = line.$product.price) => ({
    ...line,
    $product: { ...line.$product, price },
  })
  const [first] = lines
  if (first!.$product.cart_id) {
    const reply = await api.v2food_cart({ merchant_id })
    const rows = (reply && reply.data.list) || []
    return (
      reply &&
      lines.map((line) =>
        withPrice(line, rows.find(({ id }) => id === line.$product.cart_id)?.products?.price),
      )
    )
  }
  const reply = await api.v2food_getdetial({ id: first!.goods_id })
  return reply && lines.map((line) => withPrice(line, toYuan(priceWith(reply.data, line.$product))))
}
