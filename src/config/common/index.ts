import { toast } from '@/kit/ui'
import * as format from './format'
import * as navigation from './navigation'

export const common = { ...navigation, ...format, errorToShow: toast }
