const OTHER = '其他违规内容'

const SHARED = ['非法政治内容', '淫秽色情内容', '引导线下转账交易', '展示商品与商品链接描述不符']

/**
 * Reasons to report a shop or its chat, or anything else, such as a live room. With the last one the user writes the
 * reason.
 */
export const complaintsAbout = (isShop: boolean) =>
  isShop
    ? [...SHARED, '虚假宣传', '商家骚扰辱骂', '出售假冒商品', OTHER]
    : [
        ...SHARED,
        '长时间换人播',
        '长时间空镜头挂机',
        '多账号同时直播相同内容',
        '出售假冒商品',
        '主播的头像、封面图、直播内容涉嫌侵权',
        OTHER,
      ]
