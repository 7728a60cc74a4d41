/** Codes of the distribution channels. */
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

/** Channels in which offers for any channel are available. */
const OPEN_CHANNELS = ['douyin', 'baidu']

/**
 * Whether an offer for certain channels is available in this one. `codes` are joined by commas; "-1" means all
 * channels.
 */
export function isForChannel(codes: string, channelKey: string) {
  if (codes === '-1' || OPEN_CHANNELS.includes(channelKey)) return true
  const code = channelArray[channelKey]
  return code !== undefined && codes.split(',').includes(String(code))
}
