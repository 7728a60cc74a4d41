import * as navigation from './navigation'

export const common = { ...navigation }
