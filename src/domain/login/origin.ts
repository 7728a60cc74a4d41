import { channelArray } from '../channel'

/** Origin of a user, for the login requests. */
export interface Origin {
  channel_id?: number | string
  scene?: string
  vendor?: number
  invitecode?: string
}

const PLATFORM = 4

/** App packages for a single campaign. */
const campaigns: Record<string, Origin | undefined> = {
  douyin: { channel_id: 41, scene: '抖音-茗岚茶棒' },
  baidu: { channel_id: 44, scene: '百度推广' },
}

export function campaignOrigin(channelKey: string): Origin {
  return campaigns[channelKey] ?? {}
}

/** The distribution channel for which the package was built, if it has a code. */
export function vendorOf(channelKey: string): Pick<Origin, 'vendor'> {
  const vendor = channelArray[channelKey]
  return vendor === undefined ? {} : { vendor }
}

export function packageOrigin(channelKey: string) {
  return { platform: PLATFORM, ...campaignOrigin(channelKey), ...vendorOf(channelKey) }
}

type LaunchField = 'invitecode' | 'channel_id' | 'scene'

/** The given fields of the launch query, without empty values. */
export function linkOrigin(
  query: Record<string, string>,
  fields: LaunchField[] = ['invitecode', 'channel_id', 'scene'],
): Origin {
  return Object.fromEntries(fields.filter((name) => query[name]).map((name) => [name, query[name]]))
}
