import type { VirtualCard } from '@/contract/order'

type Card = Pick<VirtualCard, 'card' | 'pwd'>

export const redeemPath = ({ card, pwd }: Card) => `/b2b/my_exchange/my_exchange?card=${card}&card_pwd=${pwd}`

export const cardText = (card: Card & Pick<VirtualCard, 'card_name'>, site: string) =>
  [
    card.card_name,
    `卡号：${card.card}`,
    `密码：${card.pwd}`,
    `链接：${site}${redeemPath(card)}  请点击兑换`,
  ].join('\n')
