/** Where the result page shows the edge of the packet's pocket, in rpx below the title bar. */
export const POCKET_AT = 760
