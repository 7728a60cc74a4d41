import { randomInt } from 'node:crypto'
import type { PacketSession } from '../../src/contract/redpacket'
import { sum, toYuan } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { changeRedPacket } from '../buying/redPackets'
import { refuse, type Handlers } from '../call'
import {
  PACKET_DAYS,
  packetCampaigns,
  packetOdds,
  packetRule,
  packetThumbnail,
  packetVisitors,
  type PacketCampaign,
  type SessionTime,
} from '../seed/redPackets'
import { findUser, store } from '../store'
import { DAY, HOUR } from '../time'

interface Session extends SessionTime {
  id: number
  campaign: PacketCampaign
}

/** The id of a session contains the hour of its start, so that it stays the same after a restart. */
const sessionsOf = (campaign: PacketCampaign, now: number): Session[] =>
  campaign.sessions(now, store.openedAt).map((time) => ({
    ...time,
    campaign,
    id: Number(campaign.id + timeToDate(time.from).replace(/\D/g, '').slice(0, 10)),
  }))

const findSession = (id: unknown, now: number) =>
  packetCampaigns.flatMap((campaign) => sessionsOf(campaign, now)).find((one) => one.id === Number(id))

const claimOf = (userId: number | undefined, { id }: Session) =>
  store.packetClaims.find((claim) => claim.userId === userId && claim.sessionId === id)

function drawAmount() {
  let ticket = randomInt(sum(packetOdds.map(([, weight]) => weight)))
  return packetOdds.find(([, weight]) => (ticket -= weight) < 0)![0]
}

export const redPackets: Handlers = {
  'redpacket.acts'({ id }, { user, now }) {
    const campaign = packetCampaigns.find((one) => one.id === Number(id)) ?? refuse('活动不存在')
    const sessions = sessionsOf(campaign, now)
    const open = sessions.filter(({ until }) => until >= now)
    // If no session is open or announced, the last one is still shown.
    return (open.length ? open.slice(0, 2) : sessions.slice(-1)).map((session): PacketSession => {
      const claim = claimOf(user?.id, session)
      return {
        id: session.id,
        red_packet_id: campaign.id,
        act_name: campaign.name,
        sche_name: session.name,
        start_ts: session.from,
        end_ts: session.until,
        img: session.picture,
        href: '',
        rule: packetRule,
        red_packet_client_type: 1,
        is_get: claim ? 1 : 0,
        amt: toYuan(claim?.amount ?? 0),
        share_img: campaign.poster,
        wx_share_title: campaign.invitation,
        wx_share_sub_title: '红包可在商品购买时抵用',
        wx_share_img: packetThumbnail,
      }
    })
  },

  'redpacket.act_sche_get_record'({ sche_id }, { now }) {
    const session = findSession(sche_id, now)
    if (!session || session.from > now) return []
    const claims = store.packetClaims.filter(({ sessionId }) => sessionId === session.id).toReversed()
    const first = Math.floor(session.from / HOUR) % packetVisitors.length
    const visitors = [...packetVisitors.slice(first), ...packetVisitors.slice(0, first)]
    return [
      ...claims.map(({ userId, amount }): [string, number] => [findUser(userId)!.nickname, amount]),
      ...visitors,
    ]
      .slice(0, 20)
      .map(([nickname, amount]) => ({ nickname, amt: toYuan(amount) }))
  },

  'redpacket.get'({ sche_id, red_pck_id }, call) {
    const user = call.requireUser()
    const { now } = call
    const session = findSession(sche_id, now)
    if (!session || session.campaign.id !== Number(red_pck_id) || session.until < now)
      refuse('当前活动已结束')
    if (session.from > now) refuse('活动尚未开始')
    if (claimOf(user.id, session)) refuse('您已领取过了')
    const amount = drawAmount()
    store.packetClaims.push({ userId: user.id, sessionId: session.id, amount })
    changeRedPacket(user, amount, session.campaign.name, now, now + PACKET_DAYS * DAY)
    return { amt: toYuan(amount), expired: PACKET_DAYS }
  },
}
