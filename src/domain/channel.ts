/** Distribution channel of the package to the code by which coupons and reports know it. */
export const channelArray: Record<string, number | undefined> = {
  vmoo_test: 0,
  vmoo_huawei: 1,
  vmoo_oppo: 2,
  vmoo_vivo: 3,
  vmoo_xiaomi: 4,
  vmoo_meizu: 5,
  vmoo_samsung: 6,
  vmoo_yyb: 7,
  vmoo_toutiao: 8,
  vmoo_360: 9,
  vmoo_baidu: 10,
  vmoo_kuaishou: 11,
  vmoo_honor: 12,
}

/** These two come without a code and are offered everything. */
const OPEN_CHANNELS = ['douyin', 'baidu']

/** Whether something limited to channel codes, joined by commas ("-1" for all), is meant for this package. */
export function isForChannel(codes: string, channelKey: string) {
  if (codes === '-1' || OPEN_CHANNELS.includes(channelKey)) return true
  const code = channelArray[channelKey]
  return code !== undefined && codes.split(',').includes(String(code))
}
