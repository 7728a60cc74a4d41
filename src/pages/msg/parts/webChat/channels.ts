import { h5Api, webChatUrl } from '@/config/settings'

interface Channel {
  accessId: string
  shopIds: number[]
}

/** Channels of the outside chat service. The platform and all shops that are not listed use the first one. */
const channels: [Channel, ...Channel[]] = [
  { accessId: '3b7e5d21-6f40-4c9a-b2e7-517d0a4c6f35', shopIds: [25] },
  { accessId: '8e2c4a17-d95b-4f03-a6c1-2b7f8e0d9a64', shopIds: [27] },
  { accessId: '61a9f3c8-2e7d-4b5a-9d04-c3e6b1f7a820', shopIds: [11, 14] },
  {
    accessId: 'd0f47b93-8a16-4e2c-b579-6a3d2e9c1f48',
    shopIds: [12, 15, 17, 18, 24, 28, 29, 30, 37, 40, 41, 42, 43, 44, 45, 46, 48, 49],
  },
  { accessId: '2c6e9a05-b7f1-4d38-9f2a-f54b07e6d712', shopIds: [16, 19, 33, 34, 36, 38, 39, 51, 52, 53] },
  { accessId: '9a1f7c64-3d2b-4e85-a0f6-7e8c5b1d4a39', shopIds: [13] },
]

export function webChatAddress(shop: string) {
  const at = channels.findIndex(({ shopIds }) => shopIds.includes(Number(shop)))
  const { accessId } = channels[at] ?? channels[0]
  const query = {
    accessId,
    fromUrl: at > 0 ? `${h5Api}/service/${at}` : '',
    urlTitle: at < 0 ? '澜禾汇' : `澜禾汇 ${shop} 号店`,
  }
  return `${webChatUrl}?${new URLSearchParams(query)}`
}
