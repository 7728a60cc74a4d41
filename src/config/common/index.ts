import { toast } from '@/kit/ui'
import { getQueryString, isWeiXinBrowser, openVomoApp } from '../host'
import * as answers from './pageResults'
import * as banner from './banner'
import * as navigation from './navigation'
import { jumpHttp } from './picture'
import { previewPictures } from './preview'
import * as tracking from './tracking'

export const common = {
  ...navigation,
  ...answers,
  ...banner,
  ...tracking,
  jumpHttp,
  previewPictures,
  errorToShow: toast,
  successToShow: toast,
  getQueryString,
  isWeiXinBrowser,
  openVomoApp,
}
