import { refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { store } from '../store'
import { agentOf, presenceOf } from './agents'
import { quickReplies } from './answers'
import { chatRow, messagesOf, unreadBy } from './messages'
import { olderChatToken } from './olderChat'

const merchantOf = (id: unknown) => store.merchants.get(Number(id)) ?? refuse('店铺不存在')

export const chatMethods: Handlers = {
  'chat.friends'(fields, { requireUser, now }) {
    const own = messagesOf(requireUser().id)
    // Reversed, because a set keeps the order of the first entries, and the shop with the latest message comes first.
    const shops = [...new Set(own.toReversed().map(({ merchantId }) => merchantId))]
    const list = pageOf(shops, fields).map((id) => {
      const merchant = merchantOf(id)
      const lines = own.filter(({ merchantId }) => merchantId === id)
      return {
        avatar: merchant.logo,
        kefu_status: presenceOf(merchant, now),
        kefu_nickname: agentOf(merchant).name,
        un_read_count: unreadBy('consumer', lines).length,
        last_msg: { ...chatRow(lines.at(-1)!), name: merchant.name },
      }
    })
    return { list }
  },
  'chat.history_message'({ merchant_id, ...page }, { requireUser }) {
    const lines = messagesOf(requireUser().id, merchantOf(merchant_id).id)
    return pageOf(lines.toReversed(), page, 100).reverse().map(chatRow)
  },
  'chat.history'({ merchant_id }, { requireUser }) {
    const lines = messagesOf(requireUser().id, merchantOf(merchant_id).id)
    return unreadBy('service', lines).map(({ id }) => ({ random_string: id }))
  },
  'chat.reply': ({ merchant_id }, { now }) => quickReplies(merchantOf(merchant_id), now),
  'chat.auth': ({ merchant_id }, { requireUser, origin }) =>
    olderChatToken(requireUser().id, merchantOf(merchant_id).id, origin),
}
