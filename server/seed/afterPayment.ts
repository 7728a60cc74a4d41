import type { AfterPaySetting } from '../../src/contract/payments'
import { campaign } from '../pictures/addresses'

/** Pages that the tab 我的 links to. If `toast_status` is 1, the app can also show adverts after a payment. */
export const afterPayment = (toast_status: 0 | 1): AfterPaySetting => ({
  landing_page: [
    {
      id: 1,
      img: campaign('关注服务号', '先看新展，再领一杯茶', 'teapot.celadon.cup.celadon.mist.718x162'),
      page_name: '/pages/tab/tab',
    },
    { id: 2, img: campaign('服务号', '', 'cup.celadon.mist.718x162'), page_name: '/pages/tab/tab' },
  ],
  landing_page_id: 1,
  toast_status,
  toast_rate: 1,
  img: campaign('谢谢光临', '关注服务号，领一杯茶', 'teapot.celadon.cup.celadon.mist.arch.566x754'),
  merchant_pay_advert: toast_status
    ? [
        {
          name: '四时杯',
          img_url: campaign('四时杯', '春夏秋冬，一套四只', 'four-cups.dusk.moon.566x754'),
          jump_type: 2,
          jump_target: '/pages/shangpin/shangpin_details?id=1005',
        },
      ]
    : [],
  food_pop: {
    toast_status,
    toast_rate: 1,
    img: campaign('饭后来壶茶', '武夷岩茶，三坑两涧肉桂', 'teapot.celadon.mist.arch.566x754'),
    jump_target: 0,
    jump_target_url: '/pages/shangpin/shangpin_details?id=1101',
  },
})
