/**
 * Ids, codes, counts and times may travel as numbers or as the same digits in text. What is read with `readNumbers` holds
 * numbers, which compare and add up as such. Texts that may look like numbers keep out: an order's own number, or the name
 * that others know somebody by.
 */
const TEXTS =
  'order|placed_order|refer_order|aftersales|reship|payment|open|third|msg|image|cover_img|cat|brand|user_wx'
/** Several ids, joined. */
const LISTS = 'scope_limit_\\w+_id|limit_ship_method|client_channel_type'
const CODES =
  'id|cid|type|status|status_val|status_code|status_gather|method|style|way|state|open|switch|template|pici'
const COUNTS =
  'nums?|(?:award|buy|join|total)_numbers?|count|limit|stock|verify|fans|likes|views|works|concerned|collections|pics|point|days|round|range|sort|coupon'
const MOMENTS =
  '(?:start|end|lock|delivery)_at|(?:in|out|before)_ts|(?:message|payment|remaining|pre|usage|out|float)_time|times|expired|interval'
const FLAGS = 'is|has|can|foods_tag|score|margin|total|count|month|group_pick|open'
const OTHERS =
  'self|oSelf|tp|process|confirm|extend|version|model|on_shelf|isdel|use_stock|timeout_auto_refund|adolescent_pass|pickup|take|waimai|' +
  'marketable|number|astatus|action|seckill_merchant|kill_stock_all|quota|discount_condition|score|hot|helpers|orders|timeout|conti_sign|' +
  'find_grid_key|rule_value|diff|toast_rate|redpacket|round_day|round_done|room_len|room_night|ad_position|new_user|old_user|UseableResRoomCnt|area|pv|sex|now|user_has|batch_user_has'

const numbers = new RegExp(
  `^(?!(?:(?:${TEXTS})_id|${LISTS})$)(?:(?:\\w+_)?(?:${CODES}|${COUNTS}|${MOMENTS})|(?:${FLAGS})_\\w+|${OTHERS})$`,
)

export const isNumberName = (name: string) => numbers.test(name)

/** The text of a message, with numbers where names ask for them. */
export const readNumbers = (json: string) =>
  json.replace(/"(\w+)"\s*:\s*"(0|-?[1-9]\d{0,14})"/g, (all, name: string, digits: string) =>
    isNumberName(name) ? `"${name}":${digits}` : all,
  )
