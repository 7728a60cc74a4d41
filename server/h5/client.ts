/** Script of all pages of this site except the map. */

interface HostMessage {
  platform: string
  cmd: string
  func?: string
  data: unknown
}

const app = document.documentElement.dataset.app!
const isHosted = window.parent !== window
const callbacks = new Map<string, (data: unknown) => void>()

function call(cmd: string, fields: object = {}, onReply?: (data: unknown) => void) {
  const func = `${cmd}_${Date.now()}_${Math.floor(Math.random() * 10000)}`
  if (onReply) callbacks.set(func, onReply)
  window.parent.postMessage({ platform: 'vomo-front', cmd, func, ...fields }, app)
}

function goBack() {
  // Goes back to the page of this site that opened this one. From the first page, the app goes back.
  if (document.referrer.startsWith(location.origin)) history.back()
  else call('goback')
}

window.addEventListener('message', (event: MessageEvent<HostMessage>) => {
  if (event.source !== window.parent || event.origin !== app) return
  const { platform, cmd, func, data } = event.data
  if (platform !== 'vomo-front-app') return
  if (cmd === 'cleanFunc') callbacks.delete(String(data))
  else if (cmd === 'goback') goBack()
  else if (cmd === 'login_page_back') showLogin((data as { token: string }).token)
  else if (func) callbacks.get(func)?.(data)
})

document.addEventListener('click', ({ target }) => {
  const cmd = (target as Element).closest<HTMLElement>('[data-cmd]')?.dataset.cmd
  if (cmd) call(cmd)
})

/** Shows the pictures of the tiles on the whole screen, starting with the tapped one. */
function enlarge(tapped: HTMLImageElement) {
  const large = Object.assign(document.createElement('dialog'), { className: 'large' })
  const pictures = [...document.querySelectorAll<HTMLImageElement>('.tiles .pic')]
  large.append(...pictures.map((picture) => picture.cloneNode()))
  large.addEventListener('click', () => large.close())
  large.addEventListener('close', () => large.remove())
  document.body.append(large)
  large.showModal()
  large.children[pictures.indexOf(tapped)]!.scrollIntoView({ inline: 'center' })
}

document.addEventListener('click', ({ target }) => {
  if ((target as Element).matches('.tiles .pic')) enlarge(target as HTMLImageElement)
})

if (isHosted) {
  call('onload')
  call('settitle', { data: { title: document.title } })
}

// ---- Shared link, opened outside of the app ----

const startLinks = document.getElementById('ways')
if (startLinks && !isHosted) {
  const query = new URLSearchParams(location.search)
  // Tells the app where the link comes from.
  const origin = ['channel_id', 'scene', 'invitecode'].flatMap((name) => {
    const value = query.get(name)
    return value ? [[name, value]] : []
  })
  const { pathname, search } = location
  // With `isShare`, the app shows a film or an image post without a back button. Live rooms need it.
  const isContent = pathname === '/pages-live/found/cover_detail'
  const pageQuery = isContent ? search.replace(/\bisShare=\w*&?/, '') : search
  const address = (as: string[][]) => {
    const launch = String(new URLSearchParams([...as, ...origin]))
    const page = pathname === '/' ? '' : `#${pathname}${pageQuery}`
    return `${app}/${launch && `?${launch}`}${page}`
  }
  const createLink = (className: string, text: string, href: string) =>
    Object.assign(element('a', className, text), { href })
  startLinks.replaceChildren(
    createLink('btn', '打开澜禾汇', address([])),
    createLink('', '用另一部手机打开', address([['as', 'friend']])),
  )
}

// ---- Page to try the bridge ----

interface Trial {
  name: string
  cmd: string
  fields?: object
}

const share = {
  title: '听山窑 · 第十二窑开窑',
  summary: '一窑只出两百件',
  image_url: `${app}/img/goods/teapot.celadon.mist.svg`,
  url: location.href,
}

const groups: [string, Trial[]][] = [
  [
    '存储',
    [
      { name: '读取全部', cmd: 'asyncStorage' },
      { name: '写入一项', cmd: 'setStorage', fields: { data: { key: 'h5_note', value: '来自 H5' } } },
      { name: '读取一项', cmd: 'getStorage', fields: { key: 'h5_note' } },
    ],
  ],
  [
    '手机',
    [
      { name: '扫一扫', cmd: 'scan', fields: { data: { type: 0 } } },
      { name: '当前位置', cmd: 'getLocation' },
      {
        name: '地图导航',
        cmd: 'toMapAPP',
        fields: { data: { coordinate: [30.2431, 120.1508], store_name: '听山窑 西湖店' } },
      },
    ],
  ],
  [
    '支付与分享',
    [
      { name: '支付宝支付', cmd: 'pay', fields: { data: { provider: 'alipay', orderInfo: 'h5-trial' } } },
      { name: '微信支付', cmd: 'pay', fields: { data: { provider: 'wxpay' } } },
      { name: '分享面板', cmd: 'showShareView', fields: { data: share } },
      {
        name: '直接分享',
        cmd: 'goshare',
        fields: {
          data: {
            provider: 'weixin',
            scene: 'WXSceneSession',
            type: 0,
            href: share.url,
            title: share.title,
            summary: share.summary,
            imageUrl: share.image_url,
          },
        },
      },
    ],
  ],
  [
    '页面',
    [
      { name: '改标题', cmd: 'settitle', fields: { data: { title: '听山窑' } } },
      { name: '打开设置', cmd: 'navigateTo', fields: { data: '/topic/setting/setting' } },
      { name: '切换到发现', cmd: 'switchTab', fields: { data: '/pages/tab/live_list' } },
      { name: '重新打开首页', cmd: 'reLaunch', fields: { data: '/pages/tab/tab' } },
      { name: '去首页', cmd: 'gohome' },
      { name: '返回', cmd: 'goback' },
    ],
  ],
]

const commandsWithReply = ['asyncStorage', 'getStorage', 'scan', 'getLocation', 'pay']

function element(tag: string, className: string, ...content: (string | Node)[]) {
  const made = document.createElement(tag)
  made.className = className
  made.append(...content)
  return made
}

function row({ name, cmd, fields }: Trial) {
  const answer = element('pre', 'answer')
  answer.hidden = true
  const show = (text: string) => {
    answer.textContent = text
    answer.hidden = false
  }
  const button = element('button', 'trial', element('span', '', name), element('code', '', cmd))
  button.addEventListener('click', () => {
    show(commandsWithReply.includes(cmd) ? '等待回答…' : '已发送')
    call(cmd, fields, (data) => show(JSON.stringify(data, null, 2)))
  })
  return element('li', '', button, answer)
}

const login = element('p', 'login')

function showLogin(token: string | null) {
  login.textContent = !isHosted ? '请在澜禾汇中打开' : token ? '已连接 · 已登录' : '已连接 · 未登录'
}

const trial = document.getElementById('trial')
if (trial) {
  showLogin(new URLSearchParams(location.search).get('__vomo_token'))
  trial.append(element('header', 'head', element('h1', '', '网页与手机'), login))
  for (const [title, trials] of groups)
    trial.append(element('section', 'card', element('h2', '', title), element('ul', '', ...trials.map(row))))
}
