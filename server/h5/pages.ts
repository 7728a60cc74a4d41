export interface Surroundings {
  /** Origin of the app whose web view shows the page. */
  app: string
  path: string
  query: Record<string, string | string[]>
}

const names: Record<string, { title: string; text: string; picture: string }> = {
  '/pages/food/famous_chef': {
    title: '明厨亮灶',
    text: '后厨的灯一直亮着。每一道菜从洗切到出锅，都可以看见。',
    picture: 'cooking',
  },
  '/pages/food/shop_home': {
    title: '扫码点餐',
    text: '菜单正在从厨房送来，先喝口茶。',
    picture: 'steaming-bowl',
  },
  '/pages/order/my_order': {
    title: '我的订单',
    text: '餐饮和到店订单都收在这里。',
    picture: 'receipt',
  },
}

/** Added by the app to every address, so nothing that a page would show. */
const hostParameters = [
  '__platform',
  '__vomo_token',
  '_timestamp',
  '_isEntry',
  'channel_id',
  'scene',
  'scan_scene',
  '__force',
]

const marks: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }
const escape = (text: string) => text.replace(/[&<>"']/g, (mark) => marks[mark]!)

function document(title: string, { app }: Surroundings, body: string) {
  return `<!doctype html>
<html lang="zh-CN" data-app="${escape(app)}">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
    <title>${escape(title)}</title>
    <link rel="stylesheet" href="/h5.css" />
    <script type="module" src="/h5.js"></script>
  </head>
  <body>
    <main>${body}</main>
  </body>
</html>`
}

/** The page of an address that the app opens on this site. */
export function namedPage(around: Surroundings) {
  const page = names[around.path] ?? {
    title: '澜禾汇',
    text: '这个页面由 H5 站点提供。',
    picture: 'framed-picture',
  }
  const own = Object.entries(around.query).filter(([key]) => !hostParameters.includes(key))
  const rows = own
    .map(([key, value]) => `<li><span>${escape(key)}</span><b>${escape(String(value))}</b></li>`)
    .join('')
  return document(
    page.title,
    around,
    `<section class="empty named">
      <img class="pic" src="${escape(around.app)}/img/emoji/${page.picture}.svg" alt="" />
      <h1>${escape(page.title)}</h1>
      <p>${escape(page.text)}</p>
      <button class="btn ghost" data-cmd="gohome">去首页逛逛</button>
      <a class="more" href="/">试试 H5 能力</a>
    </section>
    ${rows && `<ul class="card facts">${rows}</ul>`}`,
  )
}

/** Every command of the bridge, each with its answer. The script fills it in. */
export function trialPage(around: Surroundings) {
  return document('H5 能力', around, '<div id="trial"></div>')
}
