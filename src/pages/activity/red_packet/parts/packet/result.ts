/** Distance from the title bar to the edge of the packet's pocket on the result page, in rpx. */
export const POCKET_AT = 760
