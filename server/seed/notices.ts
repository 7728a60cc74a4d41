import { NoticeGroup } from '../../src/contract/codes'
import type { NoticeRecord } from '../records'
import { daysAgo } from '../time'

type Plan = [
  group: number,
  days: number,
  code: string,
  title: string,
  content: string,
  more?: Partial<NoticeRecord>,
]

const plans: Plan[] = [
  [NoticeGroup.points, 6, 'point', '连续签到奖励', '连续签到 7 天，奖励 50 积分已到账'],
  [NoticeGroup.points, 3, 'point', '积分到账', '评价订单获得 20 积分'],
  [
    NoticeGroup.points,
    0.2,
    'point_alert',
    '积分规则更新',
    '签到奖励加码啦：连续签到七天可得115积分，从第八天起每天50积分。',
    { userId: 2 },
  ],
  [
    NoticeGroup.system,
    1.2,
    'promotion',
    '推广收益已更新',
    '朋友下单带来的收益已经算好，点开看看',
    { jump: '/pages/my/my_promote' },
  ],
  [
    NoticeGroup.system,
    1.4,
    'promotion',
    '推广日报',
    '看看每天有多少朋友来过',
    { jump: '/pages/root_report/home' },
  ],
  [NoticeGroup.system, 3, 'hot', '本周热门', '馆里的人都在买这些', { jump: '/pages/tab/hot' }],
  [
    NoticeGroup.system,
    2,
    'video_audit_fail',
    '内容审核失败',
    '您发布的《旧木盒翻新》没有通过审核，点开看看怎么改',
    {
      jump: '/pages/msg/msg_detail',
      params: { advice: '画面里出现了其他平台的标志，请裁掉后重新发布。' },
    },
  ],
]

export const seedNotices = (now: number): NoticeRecord[] =>
  plans.map(([group, days, code, title, content, more], index) => ({
    id: 8001 + index,
    userId: 1,
    group,
    code,
    title,
    content,
    at: daysAgo(now, days),
    jump: '',
    ...more,
  }))
