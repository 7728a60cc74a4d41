import { get, post } from './method'

/** Customer-service chat: a chat token per merchant, conversations, history, quick replies. */
export const chat = {
  'chat.friends': get(),
  'chat.history': get(),
  'chat.history_message': get(),
  'chat.reply': get(),
  'chat.auth': post(),
}
