import { toast } from '@/kit/ui'
import * as banner from './banner'
import * as format from './format'
import * as navigation from './navigation'
import * as tracking from './tracking'

export const common = { ...navigation, ...banner, ...tracking, ...format, errorToShow: toast }
