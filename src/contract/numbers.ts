/**
 * Ids and codes may travel as numbers or as the same digits in text. What is read with `readNumbers` holds numbers, which
 * compare as such. Texts that may look like numbers keep out: an order's own number, or the name that others know
 * somebody by.
 */
const TEXTS =
  'order|placed_order|refer_order|aftersales|reship|payment|open|third|msg|image|cover_img|cat|brand|user_wx'
/** Several ids, joined. */
const LISTS = 'scope_limit_\\w+_id|limit_ship_method|client_channel_type'
const CODES = 'id|type|status|method|style|way|state|open'
const FLAGS = 'is|has|can|foods_tag'
const OTHERS =
  'self|oSelf|tp|process|confirm|extend|version|model|on_shelf|isdel|use_stock|timeout_auto_refund|adolescent_pass|pickup|take|waimai'

const asText = new RegExp(
  `"((?!(?:(?:${TEXTS})_id|${LISTS})")(?:(?:\\w+_)?(?:${CODES})|(?:${FLAGS})_\\w+|${OTHERS}))"\\s*:\\s*"(0|-?[1-9]\\d{0,14})"`,
  'g',
)

/** The text of a message, with numbers for the ids and codes in it. */
export const readNumbers = (json: string) => json.replace(asText, '"$1":$2')

export const isNumberName = (name: string) => !readNumbers(`"${name}":"1"`).endsWith('"')
