import { kitchens } from '../../src/domain/food/kitchens'
import { HOTLINE } from '../hotline'
import { mapBody } from './map'

export interface PageContext {
  /** Origin of the app that the page belongs to. */
  app: string
  path: string
  /** Id of the restaurant or hotel that the page is about. */
  shop?: string
}

interface NamedPage {
  title: string
  text: string
  /** A scene of the pictures that the trial backend draws, see `server/pictures`. */
  picture: string
  tiles?: [name: string, picture: string][]
  /** Has no button that leads back to the app, like a page of another company. */
  isThirdParty?: true
}

const pages: Record<string, NamedPage> = {
  /** For invitations, among others. */
  '/': {
    title: '朋友邀您来澜禾汇',
    text: '新朋友有三张优惠券和一个红包，先泡壶茶，慢慢挑。',
    picture: 'teapot.celadon.mist',
  },
  '/pages/food/famous_chef': {
    title: '明厨亮灶',
    text: '后厨的灯一直亮着，从洗切到出锅，每一步都看得见。',
    picture: 'tofu-pot.soup-buns.sand',
  },
  '/pages/food/shop_home': {
    title: '扫码点餐',
    text: '坐下先喝口茶。',
    picture: 'noodles.plum-drink.mist',
  },
  '/wapchat.html': {
    title: '在线客服',
    text: `本店由第三方客服接待，上班时间 9:00-18:00。着急的话，请拨打 ${HOTLINE}。`,
    picture: 'teapot.celadon.mist',
    isThirdParty: true,
  },
  '/garden': {
    title: '走一圈澜园',
    text: '从东门进，沿水走，一个钟头刚好。九点开园，周一休息。',
    picture: 'moon-gate',
    tiles: [
      ['听雨的亭子', 'pavilion.mist'],
      ['青瓷展厅', 'plum-vase.celadon.sand'],
      ['手作教室', 'potters-wheel.linen'],
      ['看门的猫', 'cat.haze'],
    ],
    isThirdParty: true,
  },
  '/push/privacy': {
    title: '推送服务隐私政策',
    text: '推送服务只使用设备标识和网络状态，用来把消息送到您的手机。关闭推送后不再收集。',
    picture: 'framed-picture.haze',
    isThirdParty: true,
  },
  '/pages/hotel/home': {
    title: '枕溪湖山客舍',
    text: '窗朝着山，床朝着窗。挑个日子，来湖边住一晚。',
    picture: 'room-dusk',
  },
  '/b2b/my_exchange/my_exchange': {
    title: '送您一张礼品卡',
    text: '卡号和卡密已经填好，打开澜禾汇就能兑换。',
    picture: 'gift-card.sand',
  },
  '/pages-boost/present/receive': {
    title: '有一份礼物在等您',
    text: '朋友送您的，打开澜禾汇填上地址，就寄到您手里。',
    picture: 'wrapped-gift.clay.linen',
  },
  '/pages-boost/spell_group/spell_group_detail': {
    title: '朋友邀您一起拼团',
    text: '人齐就按拼团价发货。打开澜禾汇看看是什么，还差几位。',
    picture: 'gift-tower.ochre.sand',
  },
  '/pages-boost/boost/boost_details': {
    title: '朋友请您帮忙助力',
    text: '打开澜禾汇点一下，朋友离好物近一步，您也有一张优惠券。',
    picture: 'teapot.celadon.mist',
  },
  '/pages-live/integral/integral': {
    title: '澜禾汇积分商城',
    text: '积分好物，超值兑换！',
    picture: 'gift-tower.ochre.sand',
  },
  '/pages/order/my_order': {
    title: '我的订单',
    text: '您的订单都在澜禾汇的“我的”页面里。',
    picture: 'parcel.linen',
  },
}

const defaultPage: NamedPage = {
  title: '澜禾汇',
  text: '慢慢看，好物不急。',
  picture: 'framed-picture.linen',
}

const entities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}
const escape = (text: string) => text.replace(/[&<>"']/g, (mark) => entities[mark]!)

function document(title: string, { app }: PageContext, body: string, name = 'h5') {
  return `<!doctype html>
<html lang="zh-CN" data-app="${escape(app)}">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
    <title>${escape(title)}</title>
    <link rel="stylesheet" href="/${name}.css" />
    <script type="module" src="/${name}.js"></script>
  </head>
  <body>
    <main>${body}</main>
  </body>
</html>`
}

const ways = `<nav id="ways">
  <button class="btn ghost" data-cmd="gohome">去首页逛逛</button>
</nav>`

/** The page for an address that the app opens or shares. */
export function namedPage(context: PageContext) {
  const { title, text, picture, tiles = [], isThirdParty } = pages[context.path] ?? defaultPage
  const shown = context.path === '/pages/food/famous_chef' ? (kitchens.get(context.shop ?? '') ?? []) : tiles
  const image = (scene: string) =>
    `<img class="pic" src="${escape(context.app)}/img/goods/${scene}.svg" alt="" />`
  return document(
    title,
    context,
    `<section class="card named">
      ${image(`${picture}.662x360`)}
      <h1>${title}</h1>
      <p>${text}</p>
    </section>
    <ul class="tiles">${shown.map(([name, scene]) => `<li>${image(scene)}${name}</li>`).join('')}</ul>
    ${isThirdParty ? '' : ways}`,
  )
}

/** Page to try commands of the bridge. Its script adds the contents. */
export function trialPage(context: PageContext) {
  return document('H5 能力', context, '<div id="trial"></div>')
}

export const mapPage = (context: PageContext) => document('选择地点', context, mapBody(), 'map')
